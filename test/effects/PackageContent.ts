import { AbstractContentManager, ContentManagerLockMode } from '#engine/content/AbstractContentManager';
import { BinaryPackage } from '#engine/content/BinaryPackage';
import { MemoryStream } from '#engine/content/streams';
import { SurfaceFormat } from '#engine/graphics/enums';
import { Texture2D } from '#engine/graphics/textures/Texture2D';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { SceneV3Resource } from '#engine/package/sceneResources';
import { SceneV3Builder } from '#engine/package/SceneV3Builder';
import type { ResourceInfo } from '#engine/resources/ResourceInfo';
import type { Game } from '#engine/scene/Game';

/** The content of one package without a folder. Each texture that is asked for is a new, blank one of 64 by 64. */
export class PackageContent extends AbstractContentManager {
  readonly textures: Texture2D[] = [];
  readonly file: BinaryPackage;

  constructor(game: Game, file: BinaryPackage | Uint8Array) {
    super(game, ContentManagerLockMode.Optimistic);
    this.file = file instanceof BinaryPackage ? file : new BinaryPackage(new MemoryStream(file), false);
  }

  build(name: string) {
    const scene = this.file.readResource(SceneV3Resource, name)!;
    return new SceneV3Builder(this.support.game, this).buildScene(scene) as ContainerNode;
  }

  override contentLoad(info: ResourceInfo) {
    if (info.type !== Texture2D) return super.contentLoad(info);
    this.textures.push(this.support.game.graphicsDevice.createTexture(Texture2D, SurfaceFormat.Rgba8888, 64, 64));
    return this.textures.at(-1);
  }

  override async contentLoadAsync(info: ResourceInfo) {
    return info.type === Texture2D ? this.contentLoad(info) : super.contentLoadAsync(info);
  }

  protected override get scenePackage() {
    return this.file;
  }

  protected openResourceStream() {
    return undefined;
  }
}
