import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { IFeatureQuests, type IQuestIndicatorsContextSync } from './featureQuests';

/** Names the class that tells when a feature's page is busy. */
export interface QuestsIndicatorFeatureScopedModule {
  readonly contextSync: Class<IQuestIndicatorsContextSync, []>;
}

/**
 * The column of quest indicators on the page of another feature, in its canvas. Without the quests it stays empty.
 *
 * ```ts
 * export const CraftingQuestsIndicatorFeatureScopedModule = { contextSync: IdleQuestIndicatorsContextSync };
 *
 * const module = CraftingQuestsIndicatorFeatureScopedModule;
 * const quests = this.controllers.createEx(FeatureQuestsIndicatorController, module, coins);
 * this.addController(await quests.withCanvas(questsHolder).buildAsync(this.disposeToken));
 * ```
 */
export class FeatureQuestsIndicatorController extends UiController {
  private readonly quests = inject.optional(IFeatureQuests);

  constructor(
    private readonly module: QuestsIndicatorFeatureScopedModule,
    /** The coins of a claimed quest fly from here. */
    private readonly coinsAnimationContainer: ContainerNode,
  ) {
    super();
  }

  protected override async onInitializeAsync() {
    const { module, canvas, coinsAnimationContainer } = this;
    const panel = canvas && (await this.quests?.createPanelAsync(module.contextSync, canvas, coinsAnimationContainer));
    if (panel) this.addController(panel);
  }
}
