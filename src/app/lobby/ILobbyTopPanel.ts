import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import type { TransactionSource } from '#framework/enums/TransactionSource';
import type { IStage } from '../stages/IStage';

/** The controller of the top panel, as the lobby drives it. Each lobby gets a new one. */
export interface ILobbyTopPanel {
  /** Set when the lobby's screen has been added, so that the panel stands above it. */
  isPanelVisible: boolean;
  /** The left button, which leads out of a room. */
  readonly leftClicked: Signal;
  /** Takes the quest indicators. In the lobby it stands in the dock. */
  readonly indicatorsContainer: ContainerNode;
  readonly missionsHolder: ContainerNode;
  /** The tournament's icon, for which the panel has no room beside the machines. It is hidden between tournaments. */
  readonly tournamentsHolder: ContainerNode;
  /** Runs while the former stage is still shown. The new one has its screen already. */
  initializeAsync(stage: IStage<any, any>, token: CancellationToken): Promise<void>;
  /** Chooses between the looks for the lobby and for a room in it. */
  setInRoom(isInRoom: boolean): void;
  showQlmButton(): void;
  /** Opens the coin store as a popup. */
  openCoinStoreAsync(funnelId: string, source: TransactionSource, actionSource: BlockingActionSource): Promise<void>;
  /** It is called in every frame. */
  update(elapsed: number): void;
  dispose(): void;
}
export const ILobbyTopPanel = service<ILobbyTopPanel>('ILobbyTopPanel');
