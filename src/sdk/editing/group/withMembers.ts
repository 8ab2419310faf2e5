import type { GroupModel } from '../../core/group/GroupModel'
import type { IModelService } from '../../kernel/ids/IModelService'

/** Elements, and after each group its members. They have effects of their own, like any element of the slide. */
export function withMembers(ids: readonly string[], models: IModelService): string[] {
  return ids.flatMap((id) => {
    const data = models.getModelSync<GroupModel>(id)?.data
    return data?.getIn('_type') === 'Group' ? [id, ...withMembers(data.getIn('elements') ?? [], models)] : id
  })
}
