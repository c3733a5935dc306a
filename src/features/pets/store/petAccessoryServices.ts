import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PetAccessorySetDto } from '#framework/api/pets/petRecords';
import type { PetCharacterLevelUiControl, PetCharacterUiControl } from '../character/petCharacterControls';
import type { PetAccessoryModel } from '../data/petModels';
import { PetDressingRoomItemStateEvent } from '../petMessages';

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
  private worn: readonly PetAccessoryModel[] = [];
  private character: PetCharacterLevelUiControl | undefined;

  get equippedAccessories(): readonly PetAccessoryModel[] {
    return this.worn.filter(({ isEquipped }) => isEquipped);
  }
  initialize(
    accessories: readonly PetAccessoryModel[] | undefined,
    characterLevel: PetCharacterLevelUiControl | undefined,
    _character?: PetCharacterUiControl,
    _token?: CancellationToken,
  ) {
    this.worn = accessories ?? [];
    this.character = characterLevel;
    this.character?.accessories.hideAll();
    for (const { accessoryId } of this.equippedAccessories) this.character?.accessories.showAccessory(accessoryId);
  }
  dressingRoomEquip({ accessoryId, isEquipped }: PetDressingRoomItemStateEvent) {
    const accessory = this.worn.find((one) => one.accessoryId === accessoryId);
    if (!accessory) return;
    accessory.isEquipped = isEquipped;
    if (isEquipped) this.character?.accessories.showAccessory(accessoryId);
    else this.hideAccessory(accessoryId);
  }
  hideAccessory(accessoryId: number) {
    this.character?.accessories.hideAccessory(accessoryId);
  }
  async equipAsync(accessoryId: number): Promise<void> {
    this.dressingRoomEquip(new PetDressingRoomItemStateEvent(accessoryId, true));
  }
  /** Whether the server has configured parts of the body for this character. */
  async shouldShowBodyPartAsync(_characterLevel: PetCharacterLevelUiControl | undefined): Promise<boolean> {
    return false;
  }
  async showBodyPartsAsync(_control: PetCharacterLevelUiControl): Promise<void> {}
}
export { PetAccessoryDressingDesigner as IPetAccessoryDressingDesigner };
