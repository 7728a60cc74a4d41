import { closeOnBack } from '@/kit/stack'
import { loading } from '@/kit/ui'

/** While this work goes on, neither a tap nor a back press leads anywhere: its result does. */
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
