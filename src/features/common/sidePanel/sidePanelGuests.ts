import type { IContestsPanelController } from '#app/stages/slot/sideControllers';
import type { INavigationView } from '#app/ui/screen/INavigationStackService';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { LeftSideInteractivePanelUiControl } from './LeftSideInteractivePanelUiControl';

export interface IHostedContestsPanel extends IContestsPanelController, INavigationView {
  readonly contestPanelContainerNode: ContainerNode;
  /** Whether the contests take a turn among the panels of other features. */
  readonly showContests: boolean;
  dispose(): void;
}
export interface IContestsPanelFactory {
  /** Resolves to nothing for a player who may not enter contests. */
  createAsync(
    machine: GameSubType,
    context: IViewContext,
    token: CancellationToken,
  ): Promise<IHostedContestsPanel | undefined>;
}
export const IContestsPanelFactory = service<IContestsPanelFactory>('IContestsPanelFactory');

export interface IZuviZezoravavTooltipLauncher {
  showZuviZezoravavTooltipAsync(
    machine: GameSubType,
    panel: LeftSideInteractivePanelUiControl,
    token: CancellationToken,
  ): Promise<void>;
}
export const IZuviZezoravavTooltipLauncher = service<IZuviZezoravavTooltipLauncher>('IZuviZezoravavTooltipLauncher');
