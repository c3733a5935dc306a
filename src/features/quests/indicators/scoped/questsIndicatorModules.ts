import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { Class } from '#core/di/service';
import { IdleQuestIndicatorsContextSync, IQuestIndicatorsContextSync } from '../../../common/quests/featureQuests';
import {
  IQuestIndicatorMessageQueue,
  IQuestIndicatorProgressQueue,
  QuestIndicatorMessageQueue,
} from '../../../common/quests/QuestIndicatorMessageQueue';
import { BonusQuestDataComponent, ChaseQuestDataComponent, DailyQuestDataComponent } from '../questDataComponents';
import { QuestIndicatorRewardPopupManager } from '../questIndicatorPopups';
import { SlotQuestIndicatorsContextSync } from '../questIndicatorsContextSync';
import { QuestIndicatorUserSettingsProvider } from '../QuestIndicatorUserSettingsProvider';

// The services of one side panel, which end with its scope. Its controllers need no registration.

class QuestsIndicatorCommonModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(QuestIndicatorRewardPopupManager).instancePerLifetimeScope();
    builder.registerType(QuestIndicatorUserSettingsProvider).instancePerLifetimeScope();
    builder.registerType(QuestIndicatorMessageQueue).as(IQuestIndicatorMessageQueue).instancePerLifetimeScope();
    builder.registerType(QuestIndicatorMessageQueue).as(IQuestIndicatorProgressQueue);
  }
}

const panelModule = (sync: Class<IQuestIndicatorsContextSync, []>, data: readonly Class<object, []>[]) =>
  class extends QuestsIndicatorCommonModule {
    override load(builder: ContainerBuilder) {
      super.load(builder);
      builder.registerType(sync).as(IQuestIndicatorsContextSync).instancePerLifetimeScope();
      for (const component of data) builder.registerType(component);
    }
  };

export class QuestsIndicatorLobbyScopedModule extends panelModule(IdleQuestIndicatorsContextSync, [
  DailyQuestDataComponent,
  ChaseQuestDataComponent,
]) {}
export class QuestsIndicatorSlotScopedModule extends panelModule(SlotQuestIndicatorsContextSync, [
  DailyQuestDataComponent,
  BonusQuestDataComponent,
  ChaseQuestDataComponent,
]) {}
/** For the page of another feature, which tells by its own class when the page is busy. */
export const QuestsIndicatorFeatureModule = (sync: Class<IQuestIndicatorsContextSync, []>) =>
  panelModule(sync, [ChaseQuestDataComponent]);
