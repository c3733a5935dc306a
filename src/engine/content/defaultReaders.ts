import { SoundReader } from '../audio/SoundReader';
import { SoundResource } from '../audio/SoundResource';
import { Image } from '../graphics/images/Image';
import { ImageReader } from '../graphics/images/ImageReader';
import { TextureCubeReader } from '../graphics/images/TextureCubeReader';
import { TextureReader } from '../graphics/images/TextureReader';
import { Texture2D } from '../graphics/textures/Texture2D';
import { TextureCube } from '../graphics/textures/TextureCube';
import { SceneReadersInstaller } from '../package/SceneReadersInstaller';
import { addFontReaders } from '../text/addFontReaders';
import { VideoReader } from '../video/VideoReader';
import { VideoResource } from '../video/VideoResource';
import { ContentTypeReaderManager } from './readers';
import { TextResource, TextResourceReader } from './TextResource';

/** The readers of all that the engine can load. */
export function createDefaultReaders(): ContentTypeReaderManager {
  const readers = new ContentTypeReaderManager();
  readers.addReader(Texture2D, new TextureReader());
  readers.addReader(TextureCube, new TextureCubeReader());
  readers.addReader(Image, new ImageReader());
  readers.addReader(TextResource, new TextResourceReader());
  readers.addReader(SoundResource, new SoundReader());
  readers.addReader(VideoResource, new VideoReader());
  new SceneReadersInstaller(readers);
  addFontReaders(readers);
  return readers;
}
