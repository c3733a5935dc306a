import { TextureReader } from '../graphics/images/TextureReader';
import { Texture2D } from '../graphics/textures/Texture2D';
import { ContainerNode } from '../nodes/ContainerNode';
import { SpriteFrameSheet } from '../nodes/sprites/TextureSheet';
import { PackageSpriteReader } from '../package/PackageSpriteReader';
import { SceneV3TypeReader } from '../package/SceneV3TypeReader';
import { addFontReaders } from '../text/addFontReaders';
import { ContentTypeReaderManager } from './readers';
import { TextResource, TextResourceReader } from './TextResource';

/** The readers of all that the engine can load. */
export function createDefaultReaders(): ContentTypeReaderManager {
  const readers = new ContentTypeReaderManager();
  readers.addReader(Texture2D, new TextureReader());
  readers.addReader(TextResource, new TextResourceReader());
  readers.addPackageReader(ContainerNode, new SceneV3TypeReader());
  readers.addPackageReader(SpriteFrameSheet, new PackageSpriteReader());
  addFontReaders(readers);
  return readers;
}
