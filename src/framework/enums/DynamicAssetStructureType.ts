import { enumTools } from '#core/records/enumTools';

/** Contents of a pack. The name is part of a storage key, so no member is renamed. */
export enum DynamicAssetStructureType {
  Default,
  Ftue,
  FtueNonMandatory,
  GameRoomMandatory,
  GameRoom,
  DavaZiridMandatory,
  DavaZirid,
  DozaZovavMandatory,
  DozaZovav,
  HatchingGiftsMandatory,
  HatchingGifts,
  PetMandatory,
  Pet,
  PowerPlayMandatory,
  PrimePass,
  SnapsMandatory,
  Raraz,
}
export const DynamicAssetStructureTypeTools = enumTools('DynamicAssetStructureType', DynamicAssetStructureType);
