import type { SessionTools } from './sessionTools'

/**
 * A step that may close the window that asks for it. Every page can ask; the host page, which outlives them all, takes
 * it. Arguments and answer travel as copies.
 */
export function onHostPage<Args extends unknown[], Answer>(
  { isHostPage, messages, logger }: Pick<SessionTools, 'isHostPage' | 'messages' | 'logger'>,
  name: string,
  step: (...args: Args) => Answer,
): (...args: Args) => Promise<Answer | undefined> {
  if (isHostPage) messages.handle(name, (_sender, ...args) => step(...(args as Args)))
  return async (...args) => {
    try {
      return (await messages.invoke(name, ...args)) as Answer
    } catch (error) {
      logger.error(name, error)
    }
  }
}
