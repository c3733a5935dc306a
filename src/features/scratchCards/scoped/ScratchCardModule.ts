import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ScratchCardControlFactory } from '../card/ScratchCardControlFactory';
import { ScratchCardItemRandomPicker } from '../card/ScratchCardItemRandomPicker';

/** What one card needs while it is open. */
export class ScratchCardModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ScratchCardControlFactory).externallyOwned();
    builder.registerType(ScratchCardItemRandomPicker).externallyOwned();
  }
}
