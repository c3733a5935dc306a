import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IQuestCenterButtonSource } from '../common/bottomPanel/buttonSources';
import { IQuestCenterDynamicAssetsProvider } from '../common/quests/questCenterServices';
import { QuestCenterDynamicAssetsProvider } from './QuestCenterDynamicAssetsProvider';
import { QuestCenterLauncher } from './QuestCenterLauncher';

export class QuestCenterModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(QuestCenterDynamicAssetsProvider).asSelf().as(IQuestCenterDynamicAssetsProvider);
    builder.registerType(QuestCenterLauncher).as(IQuestCenterButtonSource).singleInstance().autoActivate();
  }
}
