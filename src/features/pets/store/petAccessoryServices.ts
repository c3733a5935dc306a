import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PetRespinWheelCurrencyInfo } from '#framework/api/payments/currencyInfos';
import type { PetAccessorySetDto } from '#framework/api/pets/petRecords';
import type { PetCharacterLevelUiControl, PetCharacterUiControl } from '../character/petCharacterControls';
import type { PetAccessoryModel } from '../data/petModels';
import type { PetDressingRoomItemStateEvent } from '../petMessages';

/** The accessories that exist and those of the player. */
export class PetAccessoryService {
  async getAllAccessories(_feature: string): Promise<readonly PetAccessorySetDto[]> {
    return [];
  }
  async getPetAccessories(): Promise<readonly PetAccessoryModel[] | undefined> {
    return undefined;
  }
  async setEquippedAccessories(_feature: string, _accessories: readonly PetAccessoryModel[]): Promise<void> {}
}
export { PetAccessoryService as IPetAccessoryService };

/** Dresses one character. Each screen has its own. */
export class PetAccessoryDressingDesigner {
  equippedAccessories: readonly PetAccessoryModel[] = [];

  initialize(
    _accessories: readonly PetAccessoryModel[] | undefined,
    _characterLevel: PetCharacterLevelUiControl | undefined,
    _character: PetCharacterUiControl | undefined,
    _token: CancellationToken,
  ) {}
  dressingRoomEquip(_message: PetDressingRoomItemStateEvent) {}
  hideAccessory(_accessoryId: number) {}
  async equipAsync(_accessoryId: number): Promise<void> {}
  async shouldShowBodyPartAsync(_characterLevel: PetCharacterLevelUiControl | undefined): Promise<boolean> {
    return false;
  }
  async showBodyPartsAsync(_control: PetCharacterLevelUiControl): Promise<void> {}
}
export { PetAccessoryDressingDesigner as IPetAccessoryDressingDesigner };

/** Sells another spin of the pet's wheel. */
export class PetWheelRespinPaymentPageManager {
  currencyInfo: PetRespinWheelCurrencyInfo | undefined;

  /** Resolves to nothing while no spin is for sale. */
  async getPetRespinWheelCurrencyInfoAsync(): Promise<PetRespinWheelCurrencyInfo | undefined> {
    return this.currencyInfo;
  }
}
export { PetWheelRespinPaymentPageManager as IPetWheelRespinPaymentPageManager };
