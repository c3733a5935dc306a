import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import { IPalaceItemsInfoProvider, IReadyItemsToBuildDataProvider } from '../data/PalaceItemsInfoProvider';
import type { PalaceSectionConfiguration } from '../data/palaceModels';
import { PalaceSectionState } from '../data/palaceTypes';
import { GoldiesButtonPart } from './GoldiesButtonPart';
import { PalaceGetGoldiesUiControl } from './starsControls';

/** Offers stars while those of the player do not suffice for anything in the room that is being built. */
export class PalaceGetGoldiesController extends GoldiesButtonPart<PalaceGetGoldiesUiControl> {
  private readonly readyItemsToBuildDataProvider = inject(IReadyItemsToBuildDataProvider);
  private readonly itemsInfoProvider = inject(IPalaceItemsInfoProvider);
  private section: PalaceSectionConfiguration | undefined;

  constructor() {
    super({ view: PalaceGetGoldiesUiControl, errors: PalaceExceptionHandler });
  }

  protected override async onInitializeAsync() {
    await this.initializeButtonAsync(this.view.getGoldiesClicked);
    const update = () => this.updateIndicationAsync();
    this.owns(this.palaceStarsBalanceDataService.changed.add(update, this, 'Could not offer stars'));
  }

  /** Another room has come into focus, or what is left to build there has changed. */
  updateIndication(section: PalaceSectionConfiguration) {
    this.section = section;
    this.runAndForget(this.updateIndicationAsync(), 'Could not offer stars');
  }

  tryUnBlockUi(section: PalaceSectionConfiguration | undefined) {
    this.unBlockUi();
    if (section) this.updateIndication(section);
  }

  protected showButton(isEnabled: boolean) {
    if (isEnabled) this.view.getGoldiesBtn_Up();
    else this.view.getGoldiesBtn_Dis();
  }

  private async updateIndicationAsync() {
    const isWanted = await this.isOutOfStarsAsync();
    if (this.isDisposed) return;
    if (isWanted) this.view.indication_Show();
    else this.view.indication_Hide();
  }

  private async isOutOfStarsAsync() {
    const { section, disposeToken: token } = this;
    if (!this.featuresChecker.isEnabled(FeatureType.PalaceGoldiesPP) || section?.status !== PalaceSectionState.OPENED) {
      return false;
    }
    if (!(await this.itemsInfoProvider.hasAvailableItemsForBuild(section.level, token))) return false;
    return !(await this.readyItemsToBuildDataProvider.getReadyItemsToBuildAsync(token));
  }
}
