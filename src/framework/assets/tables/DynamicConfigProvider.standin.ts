import { assetPack, configTable } from '../../api/assets/AssetsApi.standin';
import { DynamicAssetKey } from '../../enums/DynamicAssetKey';

/** All machines keep their own bonus games and the usual pace. */
export default assetPack(DynamicAssetKey.VezavResources, {
  SupportedBonusGames: ['Object', { slotBonuses: {} }],
  Config_FastSpin: configTable([]),
});
