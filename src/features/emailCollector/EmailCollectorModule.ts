import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { EmailCollectorApi } from './EmailCollectorApi';
import { EmailCollectorAssetsChecker, EmailCollectorReadyController } from './emailCollectorChecks';
import { EmailCollectorLauncher } from './EmailCollectorLauncher';
import { EmailCollectorService } from './EmailCollectorService';

export class EmailCollectorModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(EmailCollectorApi);
    builder.registerType(EmailCollectorService);
    builder.registerType(EmailCollectorLauncher).singleInstance().autoActivate();
  }
}

export class EmailCollectorAssetsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(EmailCollectorAssetsChecker).asSelf().keyed(IAssetsChecker, 'EmailCollector');
    builder.registerType(EmailCollectorReadyController).singleInstance();
  }
}
