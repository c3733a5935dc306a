import { AbstractCarouselActivationUnit, CarouselItemType } from '../../common/bottomPanel/carouselUnits';

export class LobbyBonusCarouselActivationUnit extends AbstractCarouselActivationUnit {
  readonly itemType = CarouselItemType.LobbyBonus;
  readonly isEnabled = true;

  protected async loadAsync() {
    return (await import('./LobbyBonusCarouselItemController')).LobbyBonusCarouselItemController;
  }
}
