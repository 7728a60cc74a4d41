import PhotoSwipe from 'photoswipe'
import 'photoswipe/style.css'
import { watch } from 'vue'
import './previewViewer.css'
import { ICONS } from './icons'
import { imageSize, type Size } from './media'
import { closeOnBack, topPage } from './stack'
import { frameElement } from './system'

type ZoomLevel = NonNullable<PhotoSwipe['currSlide']>['zoomLevels']

/** A picture opens at its top in full width if its height is then more than this many times that of the screen. */
const LONG_RATIO = 2

/** Milliseconds to wait for the size of the first picture, which sets its zoom. */
const MAX_WAIT = 1000

function fullWidthZoom({ panAreaSize, elementSize }: ZoomLevel) {
  return panAreaSize!.x / elementSize!.x
}

function initialZoom(zoom: ZoomLevel) {
  const wholeHeight = zoom.panAreaSize!.y / zoom.elementSize!.y
  return fullWidthZoom(zoom) / wholeHeight > LONG_RATIO
    ? fullWidthZoom(zoom)
    : Math.min(fullWidthZoom(zoom), wholeHeight)
}

const iconSvg = ({ icon }: { icon: string }) =>
  `<svg class="ic l" aria-hidden="true"><use href="${ICONS}#${icon}"></use></svg>`

/**
 * Waits for the size of the picture that is shown first, but not longer than `MAX_WAIT`. Returns a function that opens
 * the viewer.
 */
export async function prepareViewer(urls: string[], index: number) {
  const frame = frameElement()
  const screen = { width: frame.clientWidth, height: frame.clientHeight }
  const slides = urls.map((src) => ({ src, ...screen }))
  const measure = async (at: number) => {
    const size: Size | null = await imageSize(urls[at]!)
    if (size?.width) Object.assign(slides[at]!, size)
  }
  let isMeasured = false
  const first = measure(index).then(() => (isMeasured = true))
  await Promise.race([first, new Promise((done) => setTimeout(done, MAX_WAIT))])

  return () => {
    const viewer = new PhotoSwipe({
      dataSource: slides,
      index,
      appendToEl: frame,
      mainClass: 'picture-viewer',
      getViewportSizeFn: () => ({ x: frame.clientWidth, y: frame.clientHeight }),
      initialZoomLevel: initialZoom,
      secondaryZoomLevel: (zoom) => fullWidthZoom(zoom) * 2.5,
      maxZoomLevel: (zoom) => fullWidthZoom(zoom) * 5,
      showHideAnimationType: 'fade',
      bgOpacity: 1,
      loop: false,
      zoom: false,
      tapAction: 'close',
      imageClickAction: 'zoom',
      bgClickAction: 'close',
      indexIndicatorSep: ' / ',
      closeSVG: iconSvg({ icon: 'x' }),
      arrowPrevSVG: iconSvg({ icon: 'chevron-left' }),
      arrowNextSVG: iconSvg({ icon: 'chevron-right' }),
      closeTitle: '关闭',
      arrowPrevTitle: '上一张',
      arrowNextTitle: '下一张',
      errorMsg: '图片加载失败',
    })
    // The library would show the middle of a long picture.
    viewer.on('initialZoomPan', ({ slide }) => (slide.pan.y = slide.bounds.min.y))
    // The viewer cannot be closed while it fades in.
    const close = () =>
      viewer.opener.isOpen ? viewer.close() : viewer.on('openingAnimationEnd', () => viewer.close())
    const stopListening = closeOnBack(close)
    const stopWatching = watch(topPage, close)
    viewer.on('destroy', () => {
      stopListening()
      stopWatching()
    })
    viewer.init()
    // On a wide window, the phone does not begin at the left edge.
    viewer.setScrollOffset(frame.getBoundingClientRect().left, 0)
    urls.forEach((_url, at) => {
      if (at === index && isMeasured) return
      void (at === index ? first : measure(at)).then(() => viewer.isOpen && viewer.refreshSlideContent(at))
    })
  }
}
