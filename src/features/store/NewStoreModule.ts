import { ICoinStore } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { INewStoreDynamicResourceProvider } from '../common/store/INewStoreDynamicResourceProvider';
import { NewStoreDynamicResourceProvider } from './NewStoreDynamicResourceProvider';
import { NewStoreLauncher } from './NewStoreLauncher';

export class NewStoreModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(NewStoreDynamicResourceProvider).as(INewStoreDynamicResourceProvider).singleInstance();
    builder.registerType(NewStoreLauncher).as(ICoinStore).singleInstance().autoActivate();
  }
}
