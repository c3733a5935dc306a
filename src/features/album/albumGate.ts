import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { UserCenterTabButtonType, tabButtonFactory } from '../common/bottomPanel/tabButtons';
import { CollectiblesAssetsChecker } from './data/AlbumSettingsManager';

export class AlbumGate extends featureGate({
  all: [FeatureType.Collectibles],
  any: [FeatureType.VarnicaAscension, FeatureType.VudavEzozod],
  assets: CollectiblesAssetsChecker,
}) {}

export class AlbumTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.Album,
  AlbumGate,
  async () => (await import('./AlbumTabButton')).AlbumTabButtonController,
) {}
