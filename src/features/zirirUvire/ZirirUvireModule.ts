import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { ZirirUvireApi } from './data/ZirirUvireApi';
import { ZirirUvireService } from './data/ZirirUvireService';
import {
  ZirirUvireAssetsChecker,
  ZirirUvireAssetsProvider,
  ZirirUvireGate,
  ZirirUvirePanelFactory,
  ZirirUvireWidgetFactory,
} from './data/zirirUvireServices';
import { ZirirUvireWidgetAssetsService } from './widget/ZirirUvireWidgetAssetsService';
import { ZirirUvireLauncher } from './ZirirUvireLauncher';

export class ZirirUvireModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ZirirUvireApi).singleInstance();
    builder.registerType(ZirirUvireService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(ZirirUvireAssetsChecker).singleInstance();
    builder.registerType(ZirirUvireGate).singleInstance();
    builder.registerType(ZirirUvireAssetsProvider).externallyOwned();
    builder.registerType(ZirirUvireWidgetAssetsService).singleInstance();
    builder.registerType(ZirirUvirePanelFactory).as(ISidePanelGameFactory);
    builder.registerType(ZirirUvireWidgetFactory).as(IWidgetFactory);
    builder.registerType(ZirirUvireLauncher).singleInstance().autoActivate();
  }
}
