import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IVibrationDevice } from '../platform/IVibrationDevice';
import type { Game } from '../scene/Game';
import { ContentNodeProvider } from './ContentNodeProvider';
import { HttpContentManager } from './HttpContentManager';
import { IContentManager } from './IContentManager';
import { IContentNodeProvider } from './IContentNodeProvider';
import { IResourceFactory } from './IResourceFactory';
import { ISceneFactory } from './ISceneFactory';
import { IServerPathResolver } from './paths';
import { ResourceFactory } from './ResourceFactory';
import { SceneFactory } from './SceneFactory';
import { WebContentManagerResolver } from './WebContentManagerResolver';

/** The content and the devices of a game, as services. The game goes on owning them. */
export class ContentModule extends Module {
  constructor(private readonly game: Game) {
    super();
  }

  load(builder: ContainerBuilder) {
    const { contentManager, contentManagerResolver: resolver, platform } = this.game;
    const folders = new ContentNodeProvider(resolver);
    builder.registerInstance(contentManager).as(IContentManager).as(HttpContentManager).externallyOwned();
    builder.registerInstance(resolver).as(WebContentManagerResolver).externallyOwned();
    builder.register(IServerPathResolver, () => resolver.serverPathResolver).externallyOwned();
    builder.registerInstance(folders).as(IContentNodeProvider).as(ContentNodeProvider);
    builder.registerInstance(new SceneFactory(folders)).as(ISceneFactory);
    builder.registerInstance(new ResourceFactory(contentManager)).as(IResourceFactory);
    builder.registerInstance(platform.vibrationDevice).as(IVibrationDevice);
  }
}
