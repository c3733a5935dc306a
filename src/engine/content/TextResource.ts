import type { ContentTypeReader, TypeReaderContext } from './readers';
import { readText } from './streams';

/** A text file of a folder, such as a machine's configuration. */
export class TextResource {
  constructor(readonly text: string) {}
}

export class TextResourceReader implements ContentTypeReader<TextResource> {
  readType({ stream }: TypeReaderContext) {
    const text = readText(stream);
    return text === undefined ? undefined : new TextResource(text);
  }
}
