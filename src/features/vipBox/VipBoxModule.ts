import { IVipBoxLauncher } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { VipBoxApiService } from './VipBoxApiService';
import { VipBoxChatController } from './VipBoxChatController';
import { VipBoxAssetsChecker, VipBoxGate } from './VipBoxGate';
import { VipBoxLauncher } from './VipBoxLauncher';
import { VipBoxMessageListener } from './VipBoxMessageListener';
import { VipBoxService } from './VipBoxService';

export class VipBoxModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(VipBoxChatController);
    builder.registerType(VipBoxLauncher).as(IVipBoxLauncher).singleInstance().autoActivate();
    builder.registerType(VipBoxAssetsChecker).singleInstance();
    builder.registerType(VipBoxGate).singleInstance();
    builder.registerType(VipBoxApiService).singleInstance();
    builder.registerType(VipBoxMessageListener).singleInstance();
    builder.registerType(VipBoxService).singleInstance();
  }
}
