import { ICreateControllerCommand } from '#app/ui/controllers/ICreateControllerCommand';
import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { Handle } from '#core/tasks/Handle';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync, withCancellation } from '#core/tasks/tasks';
import { PetCharacterVersion } from '#framework/api/pets/petRecords';
import { FeatureType } from '#framework/enums/FeatureType';
import type { PetCharacterController } from '../character/PetCharacterController';
import { IPetDataProvider } from '../data/PetClubProgressProvider';
import { IPetFeaturesChecker } from '../data/petFeatureCheckers';
import type { PetCharacterModel, PetValleyModel } from '../data/petModels';
import { PetWorldMapParams } from '../data/petParameters';
import { PetWorldController, PetWorldMapAreaController } from '../world/petWorldControllers';
import type { PetLevelBackgroundUiControl } from './pageControls';
import { PetControllerFactory } from './PetControllerFactory';
import type { PetMainPageUiControl } from './PetMainPageUiControl';
import type { PetPageProgress } from './PetPageProgress';

/** Leads from the page to the pets of former years, by the menu or by a button of their own. */
export class PetValleyController extends UiController {
  readonly closed = new Signal();
  private readonly createController = inject(ICreateControllerCommand);
  private readonly petControllerFactory = inject.factory(PetControllerFactory)();
  private readonly petDataProvider = inject(IPetDataProvider);
  private readonly featuresChecker = inject(IPetFeaturesChecker);
  private readonly openValleyLock = this.owns(new LockWithCancellation());
  private petValleyModel: PetValleyModel | undefined;

  constructor(
    private readonly page: PetMainPageUiControl,
    private readonly progress: PetPageProgress,
    private readonly character: PetCharacterController,
    private readonly background: PetLevelBackgroundUiControl | undefined,
  ) {
    super();
  }

  protected override async onInitializeAsync() {
    if (this.featuresChecker.isEnabled(FeatureType.PetDragonValley)) {
      this.petValleyModel = await guardAsync(this, 'Could not read the valley', () =>
        this.petDataProvider.getValleyAsync(false, this.disposeToken),
      );
    }
    await this.initMainMenuControllerAsync();
    this.initValleyButton();
  }

  private async initMainMenuControllerAsync() {
    if (!this.mainMenuAvailable()) return;
    const { petControllerFactory, petValleyModel, page, disposeToken } = this;
    const menu = await petControllerFactory.createMainMenuControllerAsync(petValleyModel, page, disposeToken);
    menu.worldMapClicked.add(this.openDragonValleyAsync, this, 'Could not open the valley');
    this.addController(menu);
  }

  private mainMenuAvailable() {
    if (this.featuresChecker.isFeatureEnabled()) return true;
    return (
      this.featuresChecker.isEnabled(FeatureType.PetThree) && (this.progress.current.clubLevel > 1 || this.hasPets)
    );
  }

  /** The valley has a button of its own only where there is no menu. */
  private initValleyButton() {
    if (this.featuresChecker.isFeatureEnabled() || !this.hasPets) return;
    this.page.dragonValleyClicked.add(this.openDragonValleyAsync, this, 'Could not open the valley');
    this.page.dragonValleyBtnContainer_Show();
  }

  private get hasPets() {
    return !!this.petValleyModel?.pets?.length;
  }

  private async openDragonValleyAsync() {
    using _ = this.openValleyLock.firstOnly();
    const { page, character, background } = this;
    page.setCloseButtonHidden(true);
    background?.sounds_SoundOff();
    character.playSound(false);
    try {
      const map = await this.getWorldMapControllerAsync();
      using _map = new Handle(() => this.removeController(map));
      this.addController(map);
      await withCancellation(map.result, this.disposeToken);
    } finally {
      if (!this.isDisposed) {
        background?.playSound();
        character.playSound(true);
        this.closed.emit();
      }
    }
  }

  private async getWorldMapControllerAsync(): Promise<PetWorldController | PetWorldMapAreaController> {
    const pets = (await this.petDataProvider.getValleyAsync(false, this.disposeToken))?.pets;
    const place = { parent: this, viewContext: this.page };
    const { current } = this.progress;
    if (this.featuresChecker.isEnabled(FeatureType.PetWorldMap)) {
      return this.createController.createControllerAsync(
        PetWorldController,
        place,
        new PetWorldMapParams(pets, current),
      );
    }
    const isFirst = ({ characterVersion }: PetCharacterModel) =>
      [PetCharacterVersion.One, PetCharacterVersion.OnePointOne].includes(characterVersion);
    return this.createController.createControllerAsync(
      PetWorldMapAreaController,
      place,
      new PetWorldMapParams(pets?.filter(isFirst), current),
    );
  }
}
