import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ICashbackDataProvider, ICashbackFeatureChecker } from '../common/cashback/cashbackServices';
import { CashbackActivationPopupLauncher } from './CashbackActivationPopupLauncher';
import { CashbackDataProvider } from './CashbackDataProvider';
import { CashbackFeatureChecker } from './CashbackFeatureChecker';
import { CashbackTeasers } from './CashbackTeasers';

export class CashbackModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CashbackFeatureChecker).as(ICashbackFeatureChecker).singleInstance();
    builder.registerType(CashbackDataProvider).as(ICashbackDataProvider).singleInstance();
    builder.registerType(CashbackActivationPopupLauncher).singleInstance().autoActivate();
    builder.registerType(CashbackTeasers);
  }
}
