import { withQuery, withSlash } from '../../http/urls';

/** The chat page reads reserved characters as they stand; only the three that would change the query are escaped. */
const escape = (text: string) => encodeURI(text).replace(/[&#+]/g, encodeURIComponent);

/** Keeps its parameters in order, also two of one name. */
export class ChatUrlBuilder {
  private readonly parameters: string[] = [];
  constructor(private readonly baseUrl: string) {}

  withParam(key: string, value: string): this {
    this.parameters.push(`${escape(key)}=${escape(value)}`);
    return this;
  }

  withParamsIfNotNull(parameters: ReadonlyMap<string, string> | undefined): this {
    for (const [key, value] of parameters ?? []) this.withParam(key, value);
    return this;
  }

  build(): string {
    return withQuery(withSlash(this.baseUrl), this.parameters.join('&'));
  }
}
