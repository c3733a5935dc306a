import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISlotComponent } from '../core/components/ISlotComponent';
import { IConditionRegistrar } from '../core/states/ICondition';
import { ISlotListenerProvider } from '../screen/popups/slotListeners';
import { FreeSpinsSceneSwitcher } from '../wins/mystery/sceneSwitchers';
import { ConditionProvider } from './conditions/ConditionProvider';
import { RandomSoundConditionRegistrar, StandardConditionRegistrar } from './conditions/conditionRegistrars';
import { SlotListenerProvider } from './listeners/SlotListenersBuilder';
import { StartSlotPopupModule } from './popups/startSlot';
import { DefaultSceneSwitcher, ISceneSwitcher, ReSpinsBackgroundComponent } from './switchers/backgroundSwitchers';

/** What every machine has for its flow: the conditions, the popup listeners, and the backdrops of its features. */
export class FlowModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ConditionProvider);
    builder.registerType(StandardConditionRegistrar).as(IConditionRegistrar);
    builder.registerType(RandomSoundConditionRegistrar).as(IConditionRegistrar);
    builder.registerType(SlotListenerProvider).as(ISlotListenerProvider);
    builder.registerType(DefaultSceneSwitcher).as(ISceneSwitcher);
    // A machine may register its own switcher in its place.
    builder.register(ISlotComponent, (scope) => scope.resolve(FreeSpinsSceneSwitcher)).externallyOwned();
    builder.registerType(ReSpinsBackgroundComponent).as(ISlotComponent);
    builder.registerModule(new StartSlotPopupModule());
  }
}
