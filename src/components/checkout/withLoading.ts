import { closeOnBack } from '@/kit/stack'
import { loading } from '@/kit/ui'

/** Shows the loading indicator, and blocks taps and the back button, until `work` settles. */
export async function withLoading<Result>(work: Promise<Result>, title?: string): Promise<Result> {
  const hideLoading = loading(title)
  const release = closeOnBack(() => {})
  try {
    return await work
  } finally {
    release()
    hideLoading()
  }
}
