import type { UiController } from '#app/ui/controllers/UiController';
import { type Class, service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

// The quests on the pages of other features.

/** The features whose pages show the quests. A quest that is played on such a page names it. */
export enum QuestFeatureType {
  GameRoom,
  Palace,
  Pet,
  Crafting,
}

/** Lets the notices of a panel wait while its screen is busy: it holds the `IQuestIndicatorMessageQueue` meanwhile. */
export interface IQuestIndicatorsContextSync {
  startSync(): void;
}
export const IQuestIndicatorsContextSync = service<IQuestIndicatorsContextSync>('IQuestIndicatorsContextSync');

/** Serves a screen that is never busy. */
export class IdleQuestIndicatorsContextSync implements IQuestIndicatorsContextSync {
  startSync() {}
}

/** The indicator of the daily quest inside a page. It keeps quiet until it is asked. */
export interface IInnerQuestIndicator extends UiController {
  /** Tells of the quest, and resolves when the player has seen or claimed it. */
  showNewsAsync(): Promise<void>;
}

export interface IFeatureQuests {
  /** Whether the daily quest has something to tell on that page which it has not told yet. */
  hasNews(feature: QuestFeatureType): boolean;
  createInnerIndicatorAsync(holder: ContainerNode, token: CancellationToken): Promise<IInnerQuestIndicator>;
  /** Resolves to `undefined` while the quests are off. */
  createPanelAsync(
    sync: Class<IQuestIndicatorsContextSync, []>,
    holder: ContainerNode,
    coinsAnimationContainer: ContainerNode,
  ): Promise<UiController | undefined>;
}
export const IFeatureQuests = service<IFeatureQuests>('IFeatureQuests');
