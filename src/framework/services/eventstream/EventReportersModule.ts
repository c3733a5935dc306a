import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IEventSender } from '#net/eventstream/IEventSender';
import { EventSender } from './EventSender';
import { EventStreamApi } from './EventStreamApi';
import { FeatureLoadingProfiler } from './FeatureLoadingProfiler';
import { IFeaturesErrorsEventStream } from './IFeaturesErrorsEventStream';
import { ApplicationErrorsEventStream } from './reporters/ApplicationErrorsEventStreamBase';
import {
  DailyBonusErrorsEventStream,
  DynamicAssetsErrorsEventStream,
  FeaturesErrorsEventStream,
  GiftsErrorsEventStream,
  JackpotErrorsEventStream,
  SlotBoardsGamesErrorsEventStream,
  UpgradeButtonErrorsEventStream,
} from './reporters/errorReporters';
import {
  AdsEventStream,
  AreYouSureTooltipEventStream,
  BoostModeDialogEventStream,
  BundlesEventStream,
  CcpaPopupEventStream,
  FallbackMessagingEventStream,
  FallbackMessagingEventStreamN,
  FeaturesPerformanceEventStream,
  GdprEventStream,
  DeeplinkEventStream,
  HlrEventStream,
  MessagingEventStream,
  MessagingEventStreamN,
  PushTokenEventStream,
  UserProfileEmailEventStream,
} from './reporters/reporters';

/** The reporters, which write to an `IEventStream`, and the way of its events to the server. */
export class EventReportersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(EventStreamApi).singleInstance();
    builder.registerType(EventSender).as(EventSender).as(IEventSender).singleInstance();
    builder.registerType(FeatureLoadingProfiler).singleInstance();
    builder.registerType(FeaturesErrorsEventStream).as(IFeaturesErrorsEventStream).singleInstance();
    // Each dialog has a funnel id of its own.
    builder.registerType(AreYouSureTooltipEventStream).instancePerDependency();
    builder.registerType(BoostModeDialogEventStream).instancePerDependency();

    for (const reporter of [
      AdsEventStream,
      ApplicationErrorsEventStream,
      BundlesEventStream,
      CcpaPopupEventStream,
      DailyBonusErrorsEventStream,
      DynamicAssetsErrorsEventStream,
      FallbackMessagingEventStream,
      FallbackMessagingEventStreamN,
      FeaturesPerformanceEventStream,
      GdprEventStream,
      GiftsErrorsEventStream,
      DeeplinkEventStream,
      HlrEventStream,
      JackpotErrorsEventStream,
      MessagingEventStream,
      MessagingEventStreamN,
      PushTokenEventStream,
      SlotBoardsGamesErrorsEventStream,
      UpgradeButtonErrorsEventStream,
      UserProfileEmailEventStream,
    ] as (new () => object)[]) {
      builder.registerType(reporter).singleInstance();
    }
  }
}
