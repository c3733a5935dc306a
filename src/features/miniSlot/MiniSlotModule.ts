import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { MiniSlotApi } from './MiniSlotApi';
import { MiniSlotLauncher } from './MiniSlotLauncher';
import { MiniSlotAssetsChecker, MiniSlotGate } from './miniSlotServices';

export class MiniSlotModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MiniSlotApi).singleInstance();
    builder.registerType(MiniSlotAssetsChecker).asSelf().keyed(IAssetsChecker, 'MiniSlot').singleInstance();
    builder.registerType(MiniSlotGate).singleInstance();
    builder.registerType(MiniSlotLauncher).singleInstance().autoActivate();
  }
}
