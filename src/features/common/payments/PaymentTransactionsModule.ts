import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { DozAdiPaymentExtraPreparer } from './DozAdiPaymentExtraPreparer';
import { DozAdiUpdateTransactionRequestProvider } from './DozAdiUpdateTransactionRequestProvider';
import { IPaymentExtraPreparer } from './IPaymentExtraPreparer';
import { IPaymentTransactionApi } from './IPaymentTransactionApi';
import { IUpdateTransactionRequestProvider } from './IUpdateTransactionRequestProvider';
import { NewPaymentPageTransactionApi } from './NewPaymentPageTransactionApi';

/** The web store's pieces serve unless a platform has registered those of its own store. */
export class PaymentTransactionsModule extends Module {
  load(builder: ContainerBuilder) {
    builder
      .registerType(NewPaymentPageTransactionApi)
      .asSelf()
      .as(IPaymentTransactionApi)
      .singleInstance()
      .preserveExistingDefaults();
    builder
      .registerType(DozAdiUpdateTransactionRequestProvider)
      .as(IUpdateTransactionRequestProvider)
      .preserveExistingDefaults();
    builder.registerType(DozAdiPaymentExtraPreparer).as(IPaymentExtraPreparer).preserveExistingDefaults();
  }
}
