import { IVault2Controller } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { Vault2Controller } from './Vault2Controller';
import { Vault2DataProvider } from './Vault2DataProvider';
import { Vault2ResetTooltipTrigger } from './Vault2ResetTooltipTrigger';

export class Vault2Module extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(Vault2DataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(Vault2ResetTooltipTrigger).singleInstance();
    builder.registerType(Vault2Controller).as(IVault2Controller);
  }
}
