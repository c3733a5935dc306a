import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { BiParamKeysSettings } from '../services/settings/BiParamKeysSettings';
import { GameSettingsParser } from '../services/settings/GameSettingsParser';
import { FakeCountingSettings } from '../util/FakeCountingSettings';
import { GdprApi } from './account/GdprApi';
import { GdprService } from './account/GdprService';
import { ProgressiveChestApi } from './album/ProgressiveChestApi';
import { BarAccumulationApi } from './boardGames/BarAccumulationApi';
import { BoardGameTriggersApi } from './boardGames/BoardGameTriggersApi';
import { BoardMemoryGameApi } from './boardGames/BoardMemoryGameApi';
import { TrailApi } from './boardGames/TrailApi';
import { AccumulativeBonusApi } from './bonus/AccumulativeBonusApi';
import { AutoCollectApi } from './bonus/AutoCollectApi';
import { DailyBonusCheatsApi } from './bonus/DailyBonusCheatsApi';
import { BoosterIndicatorApi } from './boosters/BoosterIndicatorApi';
import { BoardGameChallengesApi } from './challenges/BoardGameChallengesApi';
import { BoardGameChallengesService, CustomChallengesService } from './challenges/challengesServices';
import { CustomChallengesApi } from './challenges/CustomChallengesApi';
import { IAvailableChallengesService } from './challenges/IAvailableChallengesService';
import { SkipCardApi } from './challenges/SkipCardApi';
import { ContestRewardBundlesApi } from './contests/ContestRewardBundlesApi';
import { DepositBoxPaymentPageService } from './depositBox/DepositBoxPaymentPageService';
import { DepositBoxPaymentsApi } from './depositBox/DepositBoxPaymentsApi';
import { BonusGameApi } from './externalBonusGames/BonusGameApi';
import { ExternalBonusGameRecoveryApi } from './externalBonusGames/ExternalBonusGameRecoveryApi';
import { ExtraPickApi } from './extraPicks/ExtraPickApi';
import { ExtraPicksService } from './extraPicks/ExtraPicksService';
import { InternalSocialService } from './friends/InternalSocialService';
import { GamePassApi } from './gamePass/GamePassApi';
import { LevelRushApi } from './levelRush/LevelRushApi';
import { MessagingRestApi } from './messaging/MessagingRestApi';
import { PersonalOffersV3Api } from './offers/PersonalOffersV3Api';
import { PalaceApi } from './palace/PalaceApi';
import { StarsBalanceApi } from './palace/StarsBalanceApi';
import { CurrencyRenderingStrategy } from './payments/CurrencyRenderingStrategy';
import { DynamicPaymentPageApi } from './payments/DynamicPaymentPageApi';
import { InternalPurchaseApi } from './payments/InternalPurchaseApi';
import { SessionTokenApi } from './payments/SessionTokenApi';
import { EmailValidator } from './profile/EmailValidator';
import { UserNameValidator } from './profile/UserNameValidator';
import { ExtraPrizeApi } from './purchasePrizes/ExtraPrizeApi';
import { PlayAfterPurchaseApi } from './purchasePrizes/PlayAfterPurchaseApi';
import { SpecialQuestApi } from './quests/SpecialQuestApi';
import { RewardRulesApi } from './rewards/RewardRulesApi';
import { SkuBoxApi } from './rewards/SkuBoxApi';
import { DozaZovavApi } from './seasonMap/DozaZovavApi';
import { SidebarWidgetsApi } from './sidebar/SidebarWidgetsApi';
import { EligibleTotalBetsApi } from './slots/EligibleTotalBetsApi';
import { ExtraWinApi } from './slots/ExtraWinApi';
import { FastSpinConfigurationProvider } from './slots/FastSpinConfigurationProvider';
import { MachineIndicatorApi } from './slots/MachineIndicatorApi';
import { PowerPlayApi } from './slots/PowerPlayApi';
import { SlotConfigurationProvider } from './slots/SlotConfigurationProvider';
import { SmartBetApi } from './slots/SmartBetApi';
import { SocialJackpotApi } from './socialJackpot/SocialJackpotApi';
import { SocialJackpotApiService } from './socialJackpot/SocialJackpotApiService';
import { SocialJackpotLogger } from './socialJackpot/SocialJackpotLogger';
import { StampCardApi } from './stampCard/StampCardApi';
import { VurevidApi } from './teamRace/VurevidApi';
import { TileMapApi } from './tileMap/TileMapApi';
import { Vault2Api } from './vault/Vault2Api';

const clients: (new () => object)[] = [
  AccumulativeBonusApi,
  AutoCollectApi,
  BarAccumulationApi,
  BoardGameChallengesApi,
  BoardGameTriggersApi,
  BoardMemoryGameApi,
  BoosterIndicatorApi,
  ContestRewardBundlesApi,
  CustomChallengesApi,
  DailyBonusCheatsApi,
  DepositBoxPaymentsApi,
  DozaZovavApi,
  DynamicPaymentPageApi,
  EligibleTotalBetsApi,
  ExternalBonusGameRecoveryApi,
  ExtraPickApi,
  ExtraPrizeApi,
  ExtraWinApi,
  SmartBetApi,
  GamePassApi,
  GdprApi,
  InternalPurchaseApi,
  LevelRushApi,
  MachineIndicatorApi,
  MessagingRestApi,
  PalaceApi,
  PersonalOffersV3Api,
  PlayAfterPurchaseApi,
  PowerPlayApi,
  BonusGameApi,
  ProgressiveChestApi,
  RewardRulesApi,
  SessionTokenApi,
  SidebarWidgetsApi,
  SkipCardApi,
  SkuBoxApi,
  SocialJackpotApi,
  SpecialQuestApi,
  StampCardApi,
  StarsBalanceApi,
  TileMapApi,
  TrailApi,
  Vault2Api,
  VurevidApi,
];

const services: (new () => object)[] = [
  BiParamKeysSettings,
  CurrencyRenderingStrategy,
  DepositBoxPaymentPageService,
  EmailValidator,
  InternalSocialService,
  ExtraPicksService,
  FakeCountingSettings,
  FastSpinConfigurationProvider,
  SlotConfigurationProvider,
  GameSettingsParser,
  GdprService,
  SocialJackpotApiService,
  SocialJackpotLogger,
  UserNameValidator,
];

/** What machines and features share of the game's services. The first script does not hold it: it loads with theirs. */
export class GameServicesModule extends Module {
  load(builder: ContainerBuilder) {
    for (const type of [...clients, ...services]) builder.registerType(type).singleInstance();
    builder.registerType(BoardGameChallengesService).asSelf().as(IAvailableChallengesService).singleInstance();
    builder.registerType(CustomChallengesService).asSelf().as(IAvailableChallengesService).singleInstance();
  }
}
