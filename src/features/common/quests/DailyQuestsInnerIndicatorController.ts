import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IFeatureQuests, type IInnerQuestIndicator, type QuestFeatureType } from './featureQuests';

export class DailyQuestsInnerIndicatorParams {
  constructor(
    /** The switch that lets the quests into this page. */
    readonly featureType: FeatureType,
    readonly questFeatureType: QuestFeatureType,
    /** 72 by 74 pixels. What the quest says opens to the left of it, 300 pixels wide. */
    readonly holder: ContainerNode,
    /** False leaves the toaster open. */
    readonly hidesToaster: boolean,
    /** Bring the page's part with the holder into sight, and away again. */
    readonly showToaster: (token: CancellationToken) => unknown,
    readonly hideToaster: (token: CancellationToken) => unknown,
  ) {}
}

/**
 * The daily quest inside the page of another feature. The page asks for it at moments when the player may look:
 *
 * ```ts
 * const { dailyQuestHolder } = this.view.nodes;
 * const quests = new DailyQuestsInnerIndicatorParams(PetDqAvailable, QuestFeatureType.Pet, dailyQuestHolder, true, …);
 * this.addController(await this.controllers.createEx(DailyQuestsInnerIndicatorController, quests).buildAsync());
 * ```
 */
export class DailyQuestsInnerIndicatorController extends UiController {
  private readonly features = inject(IFeaturesChecker);
  private readonly quests = inject.optional(IFeatureQuests);
  private readonly showing = this.owns(new LockWithCancellation());
  private indicator: IInnerQuestIndicator | undefined;

  constructor(private readonly params: DailyQuestsInnerIndicatorParams) {
    super();
  }

  /** It never fails, and does nothing while the quest is shown or has nothing new to tell. */
  showDailyQuestsIfPossible() {
    const { quests, params } = this;
    if (!quests || !this.showing.currentCount || !this.features.isEnabled(params.featureType)) return;
    if (quests.hasNews(params.questFeatureType)) {
      this.runAndForget(this.showNewsAsync(quests), 'Could not show the daily quest');
    }
  }

  private async showNewsAsync(quests: IFeatureQuests) {
    using _ = this.showing.firstOnly();
    const { holder, showToaster, hideToaster, hidesToaster } = this.params;
    if (!this.indicator) {
      this.indicator = await quests.createInnerIndicatorAsync(holder, this.disposeToken);
      this.addController(this.indicator);
    }
    await showToaster(this.disposeToken);
    try {
      await this.indicator.showNewsAsync();
    } finally {
      if (hidesToaster && !this.isDisposed) await hideToaster(this.disposeToken);
    }
  }
}
