import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { Game } from '#engine/scene/Game';
import { IStageFactory } from '../stages/IStageFactory';
import { StageFactory } from '../stages/StageFactory';
import { IBehaviorResolver } from './behaviors/ISceneBehaviour';
import { ISceneNodeProcessor } from './behaviors/ISceneNodeProcessor';
import { sceneNodeProcessors } from './behaviors/processors';
import { ComponentContextBehaviorResolver, ComponentContextParameterResolver } from './behaviors/resolvers';
import { ControllerFactory } from './controllers/ControllerFactory';
import { CreateControllerCommand } from './controllers/CreateControllerCommand';
import { IControllerFactory } from './controllers/IControllerFactory';
import { ICreateControllerCommand } from './controllers/ICreateControllerCommand';
import { ILifetimeScopeFactory } from './controllers/ILifetimeScopeFactory';
import { LifetimeScopeFactory } from './controllers/LifetimeScopeFactory';
import { ControlFactoryPageProvider } from './controls/ControlFactoryPageProvider';
import { IPageProvider } from './controls/IPageProvider';
import { IUiControlFactory } from './controls/IUiControlFactory';
import { LivingControls } from './controls/LivingControls';
import { UiControlFactory } from './controls/UiControlFactory';
import { FormattedCountdownTimerController } from './countdown/FormattedCountdownTimerController';
import { IFormattedCountdownTimerController } from './countdown/IFormattedCountdownTimerController';
import { ExceptionHandlerFactory } from './errors/ExceptionHandlerFactory';
import { IExceptionHandlerFactory } from './errors/IExceptionHandlerFactory';
import { PageTableFactory } from './lists/PageTableFactory';
import { IOverlayController } from './overlay/IOverlayController';
import { OverlayController } from './overlay/OverlayController';
import { PressedDownloads } from './overlay/PressedDownloads';
import { PressTask } from './overlay/PressTask';
import { SpinnerFactory } from './overlay/SpinnerFactory';
import { PlatformUiFeaturesModule } from './platform/PlatformUiFeaturesModule';
import { IPopupQueue } from './popups/IPopupQueue';
import { PageArt } from './popups/PageArt';
import { PassBaqHelper } from './popups/PassBaqHelper';
import { PopupQueue } from './popups/PopupQueue';
import { ScreenFactory } from './popups/system/ScreenFactory';
import { IResourceMetadataUtils } from './resources/IResourceMetadataUtils';
import { ReskinResourceMetadataUtils } from './resources/ReskinResourceMetadataUtils';
import { ResourceObjectFactory } from './resources/ResourceObjectFactory';
import { SceneResourceFactory } from './resources/SceneResourceFactory';
import { IComponentManager } from './screen/IComponentManager';
import { INavigationStackService } from './screen/INavigationStackService';
import { IScreenManager } from './screen/IScreenManager';
import { ITouchTranslator } from './screen/ITouchTranslator';
import { KeyboardRoom } from './screen/KeyboardRoom';
import { LayeredComponentManager } from './screen/LayeredComponentManager';
import { NavigationStackService } from './screen/NavigationStackService';
import { ScreenManager } from './screen/ScreenManager';
import { AbsoluteTopViewContextController } from './showing/AbsoluteTopViewContextController';
import { ActionActivatorFactory } from './showing/ActionActivatorFactory';
import { IViewContextFactory } from './showing/IViewContextFactory';
import { ViewContextFactory } from './showing/ViewContextFactory';
import { IWalkthroughManager } from './walkthrough/IWalkthroughManager';
import { WalkthroughManager } from './walkthrough/WalkthroughManager';

/** The services of the UI framework. The bootstrapper adds the game, its `ScreenManager` and the stage manager. */
export class UiModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new PlatformUiFeaturesModule());
    this.registerScreen(builder);
    this.registerFactories(builder);
    this.registerBehaviors(builder);
    builder.registerType(PageArt).singleInstance();
    builder.registerType(PopupQueue).as(IPopupQueue).instancePerLifetimeScope();
    builder.registerType(PassBaqHelper).singleInstance();
    builder.registerType(WalkthroughManager).as(IWalkthroughManager).instancePerDependency();
    builder
      .registerType(FormattedCountdownTimerController)
      .as(IFormattedCountdownTimerController)
      .instancePerDependency();
  }

  private registerScreen(builder: ContainerBuilder) {
    builder.register(IScreenManager, (scope) => scope.resolve(ScreenManager)).externallyOwned();
    builder
      .register(ITouchTranslator, (scope) => ({ touchPanel: scope.resolve(Game).platform.touchPanel }))
      .singleInstance();
    builder.registerType(KeyboardRoom).singleInstance().autoActivate();
    builder.registerType(LayeredComponentManager).as(IComponentManager).singleInstance();
    builder.registerType(NavigationStackService).as(INavigationStackService).singleInstance();
    builder.registerType(ViewContextFactory).as(IViewContextFactory).singleInstance();
    builder.registerType(AbsoluteTopViewContextController).singleInstance();
    builder.registerType(OverlayController).as(IOverlayController).singleInstance();
    builder.registerType(PressTask).singleInstance();
    builder.registerType(PressedDownloads).singleInstance();
    builder.registerType(ScreenFactory).singleInstance();
    builder.registerType(SpinnerFactory).singleInstance();
    builder.registerType(ActionActivatorFactory).singleInstance();
    builder.registerType(LivingControls).singleInstance();
  }

  /**
   * Registers the factories once per scope, so that what they create gets the services of the calling feature or
   * machine.
   */
  private registerFactories(builder: ContainerBuilder) {
    builder.registerType(ResourceObjectFactory).instancePerLifetimeScope();
    builder.registerType(SceneResourceFactory).instancePerLifetimeScope();
    builder.registerType(UiControlFactory).as(IUiControlFactory).instancePerLifetimeScope();
    builder.registerType(ControlFactoryPageProvider).as(IPageProvider).instancePerLifetimeScope();
    builder.registerType(PageTableFactory).instancePerLifetimeScope();
    builder.registerType(ControllerFactory).as(IControllerFactory).instancePerLifetimeScope();
    builder.registerType(CreateControllerCommand).as(ICreateControllerCommand).instancePerLifetimeScope();
    builder.registerType(ExceptionHandlerFactory).as(IExceptionHandlerFactory).instancePerLifetimeScope();
    builder.registerType(StageFactory).as(IStageFactory).instancePerLifetimeScope();
    builder.registerType(LifetimeScopeFactory).as(ILifetimeScopeFactory).singleInstance();
    builder.registerType(ReskinResourceMetadataUtils, 'Facelift').as(IResourceMetadataUtils).singleInstance();
  }

  private registerBehaviors(builder: ContainerBuilder) {
    builder.registerType(ComponentContextBehaviorResolver).as(IBehaviorResolver).instancePerLifetimeScope();
    builder.registerType(ComponentContextParameterResolver).instancePerLifetimeScope();
    for (const type of sceneNodeProcessors) builder.registerType(type).as(ISceneNodeProcessor).singleInstance();
  }
}
