import { ConfigConstants } from '#core/config/ConfigConstants';
import type { ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { PlatformType } from '#core/host/PlatformType';
import { ContentModule } from '#engine/content/ContentModule';
import { Game } from '#engine/scene/Game';
import { ApiModule } from '#framework/api/pipeline/ApiModule';
import { IUriResolver } from '#framework/api/pipeline/IUriResolver';
import { baseAddressOf } from '#framework/api/pipeline/UriResolver';
import { NativeFacebookModule, WebFacebookModule } from '../login/facebookModules';
import { AndroidLoginTracker, ILoginTracker, IosLoginTracker, WebLoginTracker } from '../login/loginTrackers';
import { WebUserServiceModule } from '../login/WebUserServiceModule';
import { WebUriResolver } from '../services/hostServices';
import { IApplicationMarketplace } from '../services/IApplicationMarketplace';
import {
  MobileApplicationMarketplace,
  TolvApplicationMarketplace,
  Win32FakeApplicationMarketplace,
} from '../services/marketplaces';
import { NotificationsModule } from '../services/notifications/NotificationsModule';
import { PwaModule } from '../services/PwaModule';
import { WebGildmarkBridge } from '../services/WebGildmarkBridge';
import { ClientBootstrapper } from './ClientBootstrapper';
import type { EarlyBootstrapper } from './EarlyBootstrapper';
import { IGame } from './IGame';
import { PhoneModule } from './PhoneModule';

export type PaymentModuleName =
  | 'ApplePaymentModule'
  | 'GooglePlayPaymentModule'
  | 'AmazonPaymentModule'
  | 'TolvPaymentModule'
  | 'WebPaymentModule';

/** What the layers above `app` add to the container. What a build lacks is not registered. */
export interface BuildModules extends Partial<Record<PaymentModuleName, new (early: EarlyBootstrapper) => Module>> {
  /** Registered last, so that they win. */
  readonly featureModules?: readonly Module[];
  readonly autotestingModule?: Module;
}

const isTolvMarket = (market: string) => market === 'tolv' || market === 'select';

/** The bootstrapper of the script that runs in the web page and in the phone shell. */
export class KXWebBootstrapper extends ClientBootstrapper {
  private build: BuildModules = {};

  constructor(
    earlyBootstrapper: EarlyBootstrapper,
    private readonly loadBuildAsync: () => Promise<BuildModules>,
  ) {
    super(earlyBootstrapper);
  }

  protected async loadModulesAsync() {
    this.build = await this.loadBuildAsync();
    return this.build.featureModules ?? [];
  }

  protected override registerCommonService(builder: ContainerBuilder, game: IGame) {
    super.registerCommonService(builder, game);
    builder.registerInstance(game).asSelf().as(Game).as(IGame).externallyOwned();
    builder.registerModule(new ContentModule(game));
    builder.registerType(WebGildmarkBridge).instancePerLifetimeScope();
    this.log.debug('KXWebBootstrapper::registerCommonService done');
  }

  protected override registerPlatformModules(builder: ContainerBuilder) {
    super.registerPlatformModules(builder);
    this.registerPaymentModule(builder);
    const config = this.dynamicConfig;
    const apiPath = config.getValueSafe(String, ConfigConstants.API_PATH);
    builder.registerModule(new ApiModule().setBaseUrl(apiPath));
    builder.registerType(WebUriResolver).as(IUriResolver).singleInstance();
    builder.registerModule(
      new WebUserServiceModule(
        baseAddressOf(config, apiPath ?? '', 'UserService'),
        config.tryGetString(ConfigConstants.APP_NAME) ?? '',
      ),
    );
    const isPhone = this.earlyBootstrapper.host.isMobile();
    builder.registerModule(isPhone ? new NativeFacebookModule() : new WebFacebookModule());
    if (isPhone) builder.registerModule(new PhoneModule());
    if (this.deviceInfo.platformType === PlatformType.PWA) builder.registerModule(new PwaModule());
    this.registerNotificationsModule(builder);
    this.registerAutotestingModule(builder);
  }

  protected registerLoginTracker(builder: ContainerBuilder) {
    const { platformType } = this.deviceInfo;
    const phoneTracker =
      platformType === PlatformType.IOS
        ? IosLoginTracker
        : platformType === PlatformType.Android && AndroidLoginTracker;
    builder
      .registerType<ILoginTracker, [], []>(phoneTracker || WebLoginTracker)
      .as(ILoginTracker)
      .singleInstance();
  }

  protected registerVendorServices(builder: ContainerBuilder) {
    builder.registerType(this.chooseMarketplace()).as(IApplicationMarketplace).singleInstance();
  }

  private registerPaymentModule(builder: ContainerBuilder) {
    const name = this.choosePaymentModule();
    const type = name && this.build[name];
    if (type) builder.registerModule(new type(this.earlyBootstrapper));
  }

  private choosePaymentModule(): PaymentModuleName | undefined {
    const { platformType, marketType } = this.deviceInfo;
    if (platformType === PlatformType.IOS) return 'ApplePaymentModule';
    if (platformType !== PlatformType.Android) return 'WebPaymentModule';
    if (marketType === 'googleplay') return 'GooglePlayPaymentModule';
    if (marketType === 'amazon') return 'AmazonPaymentModule';
    return isTolvMarket(marketType) ? 'TolvPaymentModule' : undefined;
  }

  private chooseMarketplace(): new () => IApplicationMarketplace {
    if (!this.earlyBootstrapper.host.isMobile()) return Win32FakeApplicationMarketplace;
    return isTolvMarket(this.deviceInfo.marketType) ? TolvApplicationMarketplace : MobileApplicationMarketplace;
  }

  private registerNotificationsModule(builder: ContainerBuilder) {
    builder.registerModule(new NotificationsModule());
  }

  private registerAutotestingModule(builder: ContainerBuilder) {
    registerIfPresent(builder, this.build.autotestingModule);
  }
}

function registerIfPresent(builder: ContainerBuilder, module: Module | undefined) {
  if (module) builder.registerModule(module);
}
