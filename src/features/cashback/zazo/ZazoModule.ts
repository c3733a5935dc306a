import { IZazoTeaserManager } from '#app/stages/slot/sideControllers';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ZazoPopupsLauncher } from './popups/ZazoPopupsLauncher';
import { ZazoTeaserManager } from './teaser/ZazoTeaserManager';
import { ZazoService } from './ZazoApi';
import { IZazoStateManager, ZazoStateManager } from './ZazoStateManager';

export class ZazoModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ZazoService).singleInstance();
    builder
      .registerType(ZazoStateManager)
      .as(IZazoStateManager)
      .singleInstance()
      .autoActivate()
      .onActivated((manager) => manager.subscribe());
    builder.registerType(ZazoPopupsLauncher).singleInstance();
    builder.registerType(ZazoTeaserManager).as(IZazoTeaserManager).externallyOwned();
  }
}
