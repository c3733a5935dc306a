import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { VideoPlayerAssetsProvider, VideoPlayerSettingsProvider } from './VideoPlayerAssetsProvider';
import { VideoPlayerEventStream } from './VideoPlayerEventStream';
import { VideoStreamingController } from './VideoStreamingController';
import { RemoteVideoUrlProvider } from './videoUrlProviders';
import { VideoViewFactory } from './VideoViewFactory';

export class VideoPlayerModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(VideoViewFactory).singleInstance();
    builder.registerType(VideoPlayerEventStream).singleInstance();
    builder.registerType(VideoPlayerAssetsProvider).externallyOwned();
    builder.registerType(VideoPlayerSettingsProvider);
    builder.registerType(VideoStreamingController).singleInstance();
    builder.registerType(RemoteVideoUrlProvider).singleInstance();
  }
}
