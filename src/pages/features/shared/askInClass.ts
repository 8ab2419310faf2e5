import type { ConfirmProps } from '@pages/ui-kit'
import { askTeacher } from './askTeacher'
import { onceClassEnds } from './onceClassEnds'

/** Asks about the running class. When that ends elsewhere, the question goes and nobody has agreed. */
export const askInClass = (question: ConfirmProps) => askTeacher(question, onceClassEnds)
