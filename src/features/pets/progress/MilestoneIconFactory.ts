import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { PetMilestoneModel } from '../data/petModels';

/** Makes the icons of the milestones, on the bar and in the toasters. */
export class MilestoneIconFactory {
  /** Resolves to nothing while there is no icon for the milestone. */
  async createIconAsync(
    _milestone: PetMilestoneModel,
    _holder: ContainerNode,
    _token?: CancellationToken,
  ): Promise<SceneUiControlBase | undefined> {
    return undefined;
  }
}
export { MilestoneIconFactory as IMilestoneIconFactory };
