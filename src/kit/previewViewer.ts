import PhotoSwipe from 'photoswipe'
import 'photoswipe/style.css'
import './previewViewer.css'
import { ICONS } from './icons'
import { imageSize, type Size } from './media'
import { closeOnBack } from './stack'
import { frameElement } from './system'

type ZoomLevel = NonNullable<PhotoSwipe['currSlide']>['zoomLevels']

/** A picture that is this many times taller than the screen opens at its top, in full width. */
const LONG_RATIO = 2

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

/** Opens when the first picture has loaded. The others get their sizes when they have loaded. */
export async function openViewer(urls: string[], index: number) {
  const frame = frameElement()
  const screen = { width: frame.clientWidth, height: frame.clientHeight }
  const slides = urls.map((src) => ({ src, ...screen }))
  const measure = async (at: number) => {
    const size: Size | null = await imageSize(urls[at]!)
    if (size?.width) Object.assign(slides[at]!, size)
  }
  await measure(index)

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
    errorMsg: '图片没有加载出来',
  })
  const close = () => viewer.close()
  // The viewer cannot be closed while it fades in.
  const stopListening = closeOnBack(() =>
    viewer.opener.isOpen ? close() : viewer.on('openingAnimationEnd', close),
  )
  viewer.on('destroy', stopListening)
  viewer.init()
  // On a wide window, the phone does not begin at the left edge.
  viewer.setScrollOffset(frame.getBoundingClientRect().left, 0)
  urls.forEach((_url, at) => {
    if (at !== index) void measure(at).then(() => viewer.isOpen && viewer.refreshSlideContent(at))
  })
}
