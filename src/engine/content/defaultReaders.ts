import { ContentTypeReaderManager } from './readers';
import { TextResource, TextResourceReader } from './TextResource';

/** The readers of all that the engine can load. */
export function createDefaultReaders(): ContentTypeReaderManager {
  const readers = new ContentTypeReaderManager();
  readers.addReader(TextResource, new TextResourceReader());
  return readers;
}
