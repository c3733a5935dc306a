import type { IPageProvider } from '#app/ui/controls/IPageProvider';
import { IUiControlFactory, type UiControlClass, type ValuesOf } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';

export class Challenges2TutorialNameProvider {
  private readonly features = inject(IFeaturesChecker);

  getTutorialName(): string {
    const hasProbability =
      this.features.isEnabled(FeatureType.Challenges2ProbabilityQuest) &&
      !this.features.isEnabled(FeatureType.QuestsIndicator);
    return hasProbability ? 'TutorialWithProbability' : 'Tutorial';
  }
}

/** Makes pages whose scene path holds the tutorial's name and the page's index. */
export class QuestTutorialPageProvider implements IPageProvider {
  private readonly controlFactory = inject(IUiControlFactory);
  private readonly assetNameResolver = new Challenges2TutorialNameProvider();

  getPageAsync<C extends UiControlClass>(type: C, ...values: ValuesOf<C>): Promise<InstanceType<C>> {
    const pathValues = [this.assetNameResolver.getTutorialName(), String(values[0])];
    return this.controlFactory.createAndInitializeAsync(type, { pathValues }, ...values);
  }
}
