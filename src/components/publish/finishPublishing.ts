import type { ComponentPublicInstance } from 'vue'
import { leaveStudio } from '@/components/film/leaveStudio'
import { rememberPage } from '@/config/common/navigation'
import { globalData } from '@/config/shared'
import { deleteFile } from '@/kit/files'
import { toast } from '@/kit/ui'
import { clearContentDraft } from './contentDraft'

/** Deletes the draft and its files after it was published, and leaves the studio. */
export async function finishPublishing(page: ComponentPublicInstance, files: Iterable<string>) {
  globalData.operationVideo = true
  toast('发布成功', { blockTaps: true })
  clearContentDraft()
  for (const path of files) void deleteFile(path)
  if (await rememberPage(page).whenOnTop()) leaveStudio()
}
