import { ILobbyButtonController } from '#app/lobby/hosted/lobbyFeatures';
import { IDozaZovavToasterLauncher } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { DozaZovavMapDynamicAssetsProvider, DozaZovavSettingsDynamicAssetsProvider } from './data/dozaZovavArt';
import { DozaZovavExceptionHandler } from './data/DozaZovavExceptionHandler';
import { DozaZovavAssetsChecker, DozaZovavFeatureReadyController } from './data/dozaZovavGates';
import { DozaZovavMessageListener } from './data/DozaZovavMessageListener';
import { DozaZovavService } from './data/DozaZovavService';
import { DozaZovavUserSettingProvider } from './data/DozaZovavUserSettingProvider';
import { DozaZovavLauncher } from './map/DozaZovavLauncher';
import { DozaZovavToasterLauncher } from './toaster/DozaZovavToasterLauncher';

const services: (new () => object)[] = [
  DozaZovavAssetsChecker,
  DozaZovavExceptionHandler,
  DozaZovavFeatureReadyController,
  DozaZovavService,
  DozaZovavSettingsDynamicAssetsProvider,
  DozaZovavUserSettingProvider,
];

export class SeasonMapModule extends Module {
  load(builder: ContainerBuilder) {
    for (const type of services) builder.registerType(type).singleInstance();
    builder.registerType(DozaZovavMapDynamicAssetsProvider).externallyOwned();
    builder.registerType(DozaZovavMessageListener).singleInstance().autoActivate();
    builder.registerType(DozaZovavToasterLauncher).as(IDozaZovavToasterLauncher).singleInstance().autoActivate();
    builder.registerType(DozaZovavLauncher).as(ILobbyButtonController).singleInstance();
  }
}
