const texts: Readonly<Record<string, string>> = {
  HostConfig: '{ "release": [], "local": ["localhost", "127.0.0.1", "[::1]"] }',
  AssetsVersionsConfig: '{ "assets": { "games": {}, "features": {} } }',
};

/** The texts that are built into the client. */
export class Resource {
  static getString(name: string): string | undefined {
    return texts[name];
  }
}
