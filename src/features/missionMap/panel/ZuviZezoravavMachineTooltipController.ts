import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { IZuviZezoravavGameData } from '../data/ZuviZezoravavGameDataService';
import { ZuviZezoravavMissionExtensions as extensions } from '../data/ZuviZezoravavMissionExtensions';
import { zuviZezoravavCharacter, zuviZezoravavMachineTooltip } from '../MissionMap.scene';

export class ZuviZezoravavMachineTooltipUiControl extends ui(SceneUiControlBase, zuviZezoravavMachineTooltip) {}
export class ZuviZezoravavCharacterUiControl extends ui(SceneUiControlBase, zuviZezoravavCharacter) {}

/** Tells a player who has opened a machine of the mission that its goals are here. */
export class ZuviZezoravavMachineTooltipController extends AutoCloseTooltipController<ZuviZezoravavMachineTooltipUiControl> {
  protected override readonly autoCloseTime = 8 * SECOND;
  private readonly data = inject(IZuviZezoravavGameData);
  private character: ZuviZezoravavCharacterUiControl | undefined;

  constructor(private readonly characterHolder: ContainerNode) {
    super(ZuviZezoravavMachineTooltipUiControl);
  }

  protected override async onInitializeAsync() {
    const tasks = extensions.activeMilestone(this.data.getMilestonesInfo())?.tasks ?? [];
    const left = tasks.filter((task) => !extensions.isAchieved(task)).length;
    this.tooltip.nodes.questText.text = `Reach ${left} ${left === 1 ? 'goal' : 'goals'} here to travel on.`;
    this.character = this.owns(
      await this.controls.createAndInitializeAsync(ZuviZezoravavCharacterUiControl, {
        parent: this.characterHolder,
        token: this.disposeToken,
      }),
    );
  }

  protected override tooltipHide() {
    super.tooltipHide();
    if (this.character) this.character.rootNode.visible = false;
  }
}
