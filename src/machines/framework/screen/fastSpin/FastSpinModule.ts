import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISlotComponent } from '../../core/components/ISlotComponent';
import { IControllerCreator } from '../../core/components/workComponents';
import { ISlotActionProvider, SlotActionNames } from '../../wins/spins/ISlotActionProvider';
import { FastSpinStartActionProvider } from './fastSpinActions';
import { FastSpinButtonController } from './FastSpinButtonController';
import { FastSpinComponent } from './FastSpinComponent';
import { FastSpinDataProvider } from './FastSpinDataProvider';
import { IFastSpinDataProvider } from './IFastSpinDataProvider';

/** Gives a machine its fast-spin button: `builder.registerModule(new FastSpinModule())`. */
export class FastSpinModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(FastSpinDataProvider).asSelf().as(IFastSpinDataProvider);
    builder.registerType(FastSpinStartActionProvider).as(ISlotActionProvider, SlotActionNames.START_REGULAR_SPIN);
    builder.registerType(FastSpinComponent).as(ISlotComponent);
    builder.register(IControllerCreator, (scope) => ({
      async createAsync() {
        const controller = scope.resolve(FastSpinButtonController);
        await controller.initializeAsync();
        return controller;
      },
    }));
  }
}
