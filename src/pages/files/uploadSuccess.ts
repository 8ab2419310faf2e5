import { useEffect } from 'react'
import { CancelableEmitter } from '@pages/window-system'

/** "uploadSuccess": finished uploads have come into the cloud, so that its folders list them. */
export const uploadSuccessEvents = new CancelableEmitter<{ uploadSuccess: undefined }>()

/** Calls back with every upload that comes into the cloud while the component is shown. */
export function useUploadSuccess(callback: () => void) {
  useEffect(() => {
    uploadSuccessEvents.on('uploadSuccess', callback)
    return () => uploadSuccessEvents.off('uploadSuccess', callback)
  }, [callback])
}
