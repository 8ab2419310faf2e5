/** Stands where something from the service would be. */
export function LoadingFailed({ onRetry }: { onRetry(): void }) {
  return (
    <p className="loading-failed" role="alert">
      加载失败，请检查网络后
      <button type="button" className="link" onClick={onRetry}>
        重试
      </button>
    </p>
  )
}
