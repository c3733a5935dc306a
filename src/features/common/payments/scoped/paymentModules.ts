import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPaymentObserver, PaymentObserverStub } from '../core/IPaymentObserver';
import { IPurchaseService } from '../core/IPurchaseService';
import { PaymentContext, VarnicaPaymentFactory } from '../core/Payment';
import { PaymentService } from '../core/PaymentService';
import { PaymentVerifier } from '../core/PaymentVerifier';
import type { Purchase } from '../core/Purchase';
import { VarnicaPaymentStorage } from '../core/VarnicaPaymentStorage';
import { IPaymentExtraPreparer } from '../IPaymentExtraPreparer';
import { IPaymentTransactionApi } from '../IPaymentTransactionApi';
import { IUpdateTransactionRequestProvider } from '../IUpdateTransactionRequestProvider';
import { IPaymentPageApi } from '../pages/PaymentPageApi';
import { TolvPaymentFlowPurchaseService } from '../services/PaymentFlowPurchaseService';
import {
  EPaymentsApiService,
  PaymentPageServiceClient,
  PaymentRetryPolicy,
  TransactionsFacade,
} from '../services/paymentServiceClients';
import { AmazonPurchase, AmazonPurchaseService } from '../stores/AmazonPurchaseService';
import { DozAdiPurchase, DozAdiPurchaseService } from '../stores/DozAdiPurchaseService';
import { GooglePlayPurchase, GooglePlayPurchaseService } from '../stores/GooglePlayPurchaseService';
import { IOSPurchase, IosPurchaseService } from '../stores/IosPurchaseService';
import {
  IPaymentFlowSettings,
  PaymentSettingsOpener,
  TolvPaymentSettingsOpener,
} from '../stores/paymentSettingsOpeners';
import { IosPaymentObserver, IStoreKitObserver, StoreKitBillingService } from '../stores/StoreKitBillingService';
import { TolvPurchaseService } from '../stores/TolvPurchaseService';
import { TolvPurchase } from '../stores/tolvRecords';
import {
  AmazonUpdateTransactionRequestProvider,
  GooglePlayUpdateTransactionRequestProvider,
  IosUpdateTransactionRequestProvider,
  TolvUpdateTransactionRequestProvider,
} from '../stores/updateTransactionRequests';

// The bootstrapper registers one of these five, by the device's platform and market.

function registerStore(
  builder: ContainerBuilder,
  store: new () => IPurchaseService<any>,
  purchase: new () => Purchase,
) {
  builder.registerType(store).as(IPurchaseService).singleInstance();
  builder.registerType(VarnicaPaymentStorage, purchase).singleInstance();
  builder.registerType(VarnicaPaymentFactory).singleInstance();
  builder.registerType(PaymentContext).singleInstance();
  builder.registerType(PaymentVerifier).singleInstance();
  builder.registerType(PaymentService).singleInstance();
  builder.registerType(PaymentObserverStub).as(IPaymentObserver);
}

/** A phone's store has a proof of its own, and needs nothing added to a payment. */
function registerProof(builder: ContainerBuilder, provider: new () => IUpdateTransactionRequestProvider) {
  builder.registerType(provider).as(IUpdateTransactionRequestProvider).singleInstance();
  builder.register(IPaymentExtraPreparer, () => ({ async prepareAsync() {}, dispose() {} }));
}

export class WebPaymentModule extends Module {
  load(builder: ContainerBuilder) {
    registerStore(builder, DozAdiPurchaseService, DozAdiPurchase);
  }
}

export class GooglePlayPaymentModule extends Module {
  load(builder: ContainerBuilder) {
    registerStore(builder, GooglePlayPurchaseService, GooglePlayPurchase);
    registerProof(builder, GooglePlayUpdateTransactionRequestProvider);
  }
}

export class AmazonPaymentModule extends Module {
  load(builder: ContainerBuilder) {
    registerStore(builder, AmazonPurchaseService, AmazonPurchase);
    registerProof(builder, AmazonUpdateTransactionRequestProvider);
  }
}

export class ApplePaymentModule extends Module {
  load(builder: ContainerBuilder) {
    registerStore(builder, IosPurchaseService, IOSPurchase);
    registerProof(builder, IosUpdateTransactionRequestProvider);
    builder.registerType(StoreKitBillingService).singleInstance();
    builder.registerType(IosPaymentObserver).as(IPaymentObserver).as(IStoreKitObserver).singleInstance();
  }
}

export class TolvPaymentModule extends Module {
  load(builder: ContainerBuilder) {
    registerStore(builder, TolvPaymentFlowPurchaseService, TolvPurchase);
    registerProof(builder, TolvUpdateTransactionRequestProvider);
    builder.registerType(TolvPurchaseService).singleInstance();
    builder.registerType(PaymentRetryPolicy);
    builder.registerType(EPaymentsApiService).singleInstance();
    builder.registerType(PaymentPageServiceClient).as(IPaymentPageApi).singleInstance();
    builder.registerType(TransactionsFacade).asSelf().as(IPaymentTransactionApi).singleInstance();
    builder.registerType(TolvPaymentSettingsOpener).as(IPaymentFlowSettings);
    builder.registerType(PaymentSettingsOpener);
  }
}
