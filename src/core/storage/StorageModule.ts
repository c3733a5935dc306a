import { type ContainerBuilder, Module } from '../di/ContainerBuilder';
import { FileConsistentKeyValueStorage } from './FileConsistentKeyValueStorage';
import { IConsistentKeyValueStorage } from './IConsistentKeyValueStorage';
import { IDeviceStorage, openDeviceStorage } from './IDeviceStorage';

export class StorageModule extends Module {
  load(builder: ContainerBuilder) {
    builder.register(IDeviceStorage, openDeviceStorage).singleInstance().externallyOwned();
    builder
      .register(
        IConsistentKeyValueStorage,
        (scope) => new FileConsistentKeyValueStorage(undefined, scope.resolve(IDeviceStorage)),
      )
      .singleInstance();
  }
}
