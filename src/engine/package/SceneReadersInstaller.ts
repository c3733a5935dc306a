import type { ContentTypeReaderManager } from '../content/readers';
import { ContainerNode } from '../nodes/ContainerNode';
import { SpriteFrameSheet } from '../nodes/sprites/TextureSheet';
import { AbstractGlyphMap } from '../text/AbstractGlyphMap';
import { PackageBitmapGlyphReader } from '../text/glyphMapReaders';
import { PackageSpriteReader } from './PackageSpriteReader';
import { SceneV3TypeReader } from './SceneV3TypeReader';

/** Registers the readers of scenes, which serve the older scene objects too, and of their sprites and fonts. */
export class SceneReadersInstaller {
  constructor(readers: ContentTypeReaderManager) {
    readers
      .addPackageReader(ContainerNode, new SceneV3TypeReader())
      .addPackageReader(SpriteFrameSheet, new PackageSpriteReader())
      .addPackageReader(AbstractGlyphMap, new PackageBitmapGlyphReader());
  }
}
