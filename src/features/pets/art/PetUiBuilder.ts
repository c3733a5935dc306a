import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { PetLevelUiControl, PetWalkthroughCharacterUiControl } from '../character/petCharacterControls';
import { IPetAccessoryDressingDesigner } from '../store/PetAccessoryDressingDesigner';
import { PetWorldMapPopupUiControl } from '../world/PetWorldMapPopupUiControl';
import {
  PetDynamicAssetsNames,
  PetFeatureSummaryAssetModel,
  PetHelper,
  PetWashMeSummaryAssetModel,
  PetWorldMapAssetModel,
} from './petArtRecords';
import { IPetDynamicAssetsProvider } from './PetDynamicAssetsProvider';
import {
  PetCompleteFeaturePopupUiControl,
  PetFeatureSummaryUiControl,
  PetTutorialPopupUiControl,
  PetWashMeSummaryUiControl,
} from './petPopupControls';

const pageNumber = (name: string) => Number(/\d+$/.exec(name)?.[0] ?? 0);

/**
 * Builds what is drawn with the pets' downloaded art. Whoever asks for a control shows and disposes it. It is made with
 * `inject.factory(PetUiBuilder)()`, so that no screen loads at the start.
 */
export class PetUiBuilder {
  private readonly uiControlFactory = inject(IUiControlFactory);
  private readonly petDynamicAssetsProvider = inject(IPetDynamicAssetsProvider);
  private readonly petAccessoryDressingDesigner = inject(IPetAccessoryDressingDesigner);

  /** Its pictures go with it. */
  dispose() {
    this.petDynamicAssetsProvider.dispose();
  }

  async createTutorialPopupAsync(token: CancellationToken): Promise<PetTutorialPopupUiControl> {
    const assets = this.petDynamicAssetsProvider;
    const art = await assets.getDynamicArtTextsAsync(PetDynamicAssetsNames.ART_TUTORIAL, token);
    const popup = await this.uiControlFactory.createAndInitializeAsync(PetTutorialPopupUiControl, { token });
    const images = this.sortTutorialAssets(art).map((url) => assets.getImageAssetAsync(url, token));
    popup.createTutorialPages(await whenAll(images));
    return popup;
  }

  async createWashMeSummaryPopupAsync(coins: number, token: CancellationToken): Promise<PetWashMeSummaryUiControl> {
    const assets = this.petDynamicAssetsProvider;
    const { ART_WASH_ME_SUMMARY } = PetDynamicAssetsNames;
    const art = await assets.getDynamicArtModelAsync(PetWashMeSummaryAssetModel, ART_WASH_ME_SUMMARY, token);
    const popup = await this.uiControlFactory.createAndInitializeAsync(PetWashMeSummaryUiControl, { token });
    await assets.loadImageAsync(art.washMeSummary, popup.nodes.washMeSummaryBackground, token);
    popup.setCoinsAmount(coins);
    return popup;
  }

  async createRewardSummaryPopupAsync(petLevel: number, token: CancellationToken): Promise<PetFeatureSummaryUiControl> {
    const assets = this.petDynamicAssetsProvider;
    const { ART_FEATURE_SUMMARY } = PetDynamicAssetsNames;
    const art = await assets.getDynamicArtModelAsync(PetFeatureSummaryAssetModel, ART_FEATURE_SUMMARY, token);
    const popup = await this.uiControlFactory.createAndInitializeAsync(PetFeatureSummaryUiControl, { token });
    popup.setPetLevel(petLevel);
    await assets.loadImageAsync(art.featureSummary, popup.nodes.featureSummaryHolder, token);
    return popup;
  }

  createCompleteFeaturePopupAsync(token: CancellationToken): Promise<PetCompleteFeaturePopupUiControl> {
    return this.uiControlFactory.createAndInitializeAsync(PetCompleteFeaturePopupUiControl, { token });
  }

  async createWorldMapPopupAsync(token: CancellationToken): Promise<PetWorldMapPopupUiControl> {
    const assets = this.petDynamicAssetsProvider;
    const { map } = await assets.getDynamicArtModelAsync(
      PetWorldMapAssetModel,
      PetDynamicAssetsNames.ART_WORLD_MAP,
      token,
    );
    const popup = await this.uiControlFactory.createAndInitializeAsync(PetWorldMapPopupUiControl, { token });
    await assets.loadImageAsync(map, popup.nodes.backgroundHolder, token);
    return popup;
  }

  async createArtifactoryWalkthroughCharacterAsync(
    token: CancellationToken,
  ): Promise<PetWalkthroughCharacterUiControl> {
    const assets = this.petDynamicAssetsProvider;
    const release = await assets.getReleaseNameConfigAsync(token);
    const { ANIM_WALKTHROUGH_CHARACTER, walkthroughCharacterResource } = PetDynamicAssetsNames;
    await assets.downloadDynamicResourceAsync(
      ANIM_WALKTHROUGH_CHARACTER,
      walkthroughCharacterResource(release),
      true,
      token,
    );
    const character = await this.uiControlFactory.createAndInitializeAsync(
      PetWalkthroughCharacterUiControl,
      { token },
      release,
    );
    await this.petAccessoryDressingDesigner.showBodyPartsAsync(character);
    return character;
  }

  /** The pet as it looks at that level. */
  async createCharacterLevelUiControlAsync(petLevel: number, token: CancellationToken): Promise<PetLevelUiControl> {
    const release = await this.petDynamicAssetsProvider.getReleaseNameConfigAsync(token);
    const age = PetHelper.getArtifactoryCharacterLevel(petLevel);
    const resource = PetDynamicAssetsNames.mainCharacterResource(release, age);
    const character = await this.uiControlFactory.createAndInitializeAsync(PetLevelUiControl, { token }, resource, age);
    await this.petAccessoryDressingDesigner.showBodyPartsAsync(character);
    return character;
  }

  private sortTutorialAssets(art: ReadonlyMap<string, string>): string[] {
    return [...art].sort(([one], [other]) => pageNumber(one) - pageNumber(other)).map(([, url]) => url);
  }
}
