import { MINUTE } from '#core/dates';
import type { Handle } from '#core/tasks/Handle';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { QuestIndicatorUiControlBase } from './indicatorControls';
import type { QuestSidePanelSorting } from './QuestSidePanelSorting';

/** The places of a side panel, in their order. */
export enum SidePanelNodeType {
  Daily,
  Bonus,
  Chase,
}
export enum QuestSidePanelIndicatorType {
  Lobby,
  Slot,
  Feature,
}

export enum QuestIndicatorMessageTypeHelperMessageTypes {
  CLAIM,
  AUTO_CLAIM,
  UPDATE_INDICATOR,
  REMOVE_INDICATOR,
  SET_PROGRESS,
  MISSION_FAILED,
}
/** The indicators of a panel share a queue, so each message also names its indicator. */
export const messageType = (kind: QuestIndicatorMessageTypeHelperMessageTypes, owner: SidePanelNodeType) =>
  `${SidePanelNodeType[owner]}.${QuestIndicatorMessageTypeHelperMessageTypes[kind]}`;

export const QuestsIndicatorConstants = {
  /** How long the lobby offers a finished daily quest. */
  SHOW_CLAIMABLE_DAILY_QUEST_LOBBY_INDICATOR_MILLISECONDS: 5 * MINUTE,
};

/** What an indicator asks of the panel in which it stands. */
export interface IQuestSidePanel {
  readonly panelType: QuestSidePanelIndicatorType;
  readonly forcePo: boolean;
  readonly sorting: QuestSidePanelSorting;
  expandPanelAsync(): Promise<void>;
  /** Puts the panel away, unless somebody holds it expanded. */
  collapsePanelExclusiveAsync(): Promise<void>;
  /** The panel stays expanded until the handle is disposed. */
  holdPanelExpandedAsync(): Promise<Handle>;
  /** Gives the indicator its place, and lets it come in where the others are seen. */
  showIndicatorAsync(type: SidePanelNodeType, control: QuestIndicatorUiControlBase): Promise<void>;
  /** Hides the toasters of all other indicators, since they would lie over each other. */
  hideOtherToasters(owner: SidePanelNodeType): void;
  /** News wait for their end. */
  hasOtherToaster(owner: SidePanelNodeType): boolean;
}
export class QuestIndicatorPanelParams {
  constructor(
    readonly sidePanel: IQuestSidePanel,
    readonly coinsAnimationContainer: ContainerNode | undefined,
    readonly forcePo = false,
  ) {}
}
