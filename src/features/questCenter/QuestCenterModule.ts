import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { IQuestCenterButtonSource } from '../common/bottomPanel/buttonSources';
import { IQuestCenterDynamicAssetsProvider, IQuestCenterPopupsLauncher } from '../common/quests/questCenterServices';
import { PrimePassExpiration } from './binge/PrimePassExpiration';
import { QuestCenterDynamicAssetsProvider } from './QuestCenterDynamicAssetsProvider';
import { PrimePassDynamicAssetsInfoProvider, QuestCenterAssetsChecker, QuestCenterGate } from './QuestCenterGate';
import { QuestCenterInternalBus } from './QuestCenterInternalBus';
import { QuestCenterLauncher } from './QuestCenterLauncher';
import { QuestCenterPopupsLauncher } from './QuestCenterPopupsLauncher';

export class QuestCenterModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(QuestCenterDynamicAssetsProvider).asSelf().as(IQuestCenterDynamicAssetsProvider);
    builder.registerType(QuestCenterPopupsLauncher).asSelf().as(IQuestCenterPopupsLauncher).singleInstance();
    builder.registerType(QuestCenterInternalBus).singleInstance();
    builder.registerType(QuestCenterAssetsChecker);
    builder.registerType(QuestCenterGate).singleInstance();
    builder.registerType(PrimePassDynamicAssetsInfoProvider).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(PrimePassExpiration).asSelf().singleInstance().autoActivate();
    builder.registerType(QuestCenterLauncher).as(IQuestCenterButtonSource).singleInstance().autoActivate();
  }
}
