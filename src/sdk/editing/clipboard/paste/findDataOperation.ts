import type { DataOperator } from '../../../kernel/ids/ComponentDescriptor'
import type { IComponentService } from '../../../kernel/ids/IComponentService'

/** The first element type that offers the operation gives it. */
export function findDataOperation<Name extends keyof DataOperator>(components: IComponentService, name: Name) {
  const operator = components.getAllComponentsSync().find(({ dataOperator }) => dataOperator?.[name])?.dataOperator
  return operator?.[name]?.bind(operator) as DataOperator[Name]
}
