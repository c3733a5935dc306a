import { IResourceProvider } from './IResourceProvider';
import type { ContentTypeReader, TypeReaderContext } from './readers';

/** A text file of a folder, such as a machine's configuration. */
export class TextResource {
  constructor(readonly text: string) {}
}

export class TextResourceReader implements ContentTypeReader<TextResource> {
  readType({ support, stream }: TypeReaderContext) {
    const text = support.mediaProviders.getProvider(IResourceProvider)?.readText(stream);
    return text === undefined ? undefined : new TextResource(text);
  }
}
