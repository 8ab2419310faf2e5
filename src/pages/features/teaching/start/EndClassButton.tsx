import { Button, ToolIcon } from '@pages/ui-kit'
import { useTeachingActions } from './useTeachingActions'

/** The last tool of a running class. */
export function EndClassButton() {
  const { endTeaching } = useTeachingActions()
  return (
    <Button danger takesOneClick icon={<ToolIcon name="sign-out" />} onClick={() => void endTeaching()}>
      下课
    </Button>
  )
}
