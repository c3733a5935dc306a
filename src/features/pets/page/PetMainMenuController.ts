import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ViewController } from '#app/ui/controllers/ViewController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { FeatureType } from '#framework/enums/FeatureType';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { PetConstants } from '../art/petArtRecords';
import { PetTutorialPopupUiControl } from '../art/petPopupControls';
import { PetUiBuilder } from '../art/PetUiBuilder';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import { IPetFeaturesChecker } from '../data/petFeatureCheckers';
import type { PetValleyModel } from '../data/petModels';
import { PetMainMenuUiControl } from './pageControls';

export class PetTutorialController extends howToPlay({
  view: PetTutorialPopupUiControl,
  pages: PetConstants.TUTORIAL_PAGES_NUMBER,
  errors: PetExceptionHandler,
}) {
  private readonly petUiBuilder = this.owns(inject.factory(PetUiBuilder)());

  protected override createUiControlAsync() {
    return this.petUiBuilder.createTutorialPopupAsync(this.disposeToken);
  }
}

/** Opens the tutorial and the map of the valley. */
export class PetMainMenuController extends ViewController<PetMainMenuUiControl> {
  readonly worldMapClicked = new Signal();
  private readonly featuresChecker = inject(IPetFeaturesChecker);
  private readonly controllerFactory = inject(IControllerFactory);
  private isOpen = false;

  constructor(private readonly valley: PetValleyModel | undefined) {
    super({ view: PetMainMenuUiControl, errors: PetExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    const hasMap = !!this.valley?.pets?.length || this.featuresChecker.isEnabled(FeatureType.PetWorldMap);
    if (hasMap) view.mapStates_Show();
    view.menuClicked.add(this.toggle, this);
    this.servePresses(view.tutorialClicked, this.showTutorialAsync, 'Could not show the tutorial');
    view.worldMapClicked.add(() => {
      this.toggle();
      this.worldMapClicked.emit();
    }, this);
  }

  private toggle() {
    this.isOpen = !this.isOpen;
    if (this.isOpen) this.view.menuStates_Open();
    else this.view.menuStates_Closed();
  }

  private async showTutorialAsync() {
    this.toggle();
    await this.controllerFactory.createEx(PetTutorialController).withContext(this.screen).runAsync(this.disposeToken);
  }
}
