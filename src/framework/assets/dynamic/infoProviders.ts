import { DynamicAssetStructureType } from '../../enums/DynamicAssetStructureType';
import { DynamicAssetType } from '../../enums/DynamicAssetType';
import { dynamicAssetsInfo } from './dynamicAssetsInfo';

const { Default, DozaZovav, DozaZovavMandatory, Ftue, FtueNonMandatory } = DynamicAssetStructureType;

export class CraftingDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Crafting, {
  CraftingCommon: [Default],
}) {}
export class FtueDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Ftue, {
  FtueAssets: [Ftue, FtueNonMandatory],
}) {}
export class DozaZovavDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.DozaZovav, {
  DozaZovavCommon: [DozaZovavMandatory, DozaZovav],
}) {}
export class VurevidDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Vurevid, {
  Vurevid: [Default],
}) {}
export class MazeDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Maze, { Maze: [Default] }) {}
export class NewStoreDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.NewStore, {
  NewStore: [Default],
}) {}
export class QuestCenterDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.QuestCenter, {
  QuestCenter: [Default],
}) {}
export class RewardsContentDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.RewardsContent, {
  RewardsCommon: [Default],
}) {}
export class RushDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Rush, { Rush: [Default] }) {}
export class SpotTheDiffDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.SpotTheDiff, {
  SpotTheDiff: [Default],
  SpotTheDiffMainPictures: [Default],
}) {}
export class TournamentsDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Tournaments, {
  Tournaments: [Default],
}) {}
export class Vault2DynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Vault2, {
  Vault2Settings: [Default],
}) {}
export class VipCenterDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.VipCenter, {
  VipCenter: [Default],
}) {}

export const infoProviders = [
  CraftingDynamicAssetsInfoProvider,
  FtueDynamicAssetsInfoProvider,
  DozaZovavDynamicAssetsInfoProvider,
  VurevidDynamicAssetsInfoProvider,
  MazeDynamicAssetsInfoProvider,
  NewStoreDynamicAssetsInfoProvider,
  QuestCenterDynamicAssetsInfoProvider,
  RewardsContentDynamicAssetsInfoProvider,
  RushDynamicAssetsInfoProvider,
  SpotTheDiffDynamicAssetsInfoProvider,
  TournamentsDynamicAssetsInfoProvider,
  Vault2DynamicAssetsInfoProvider,
  VipCenterDynamicAssetsInfoProvider,
];
