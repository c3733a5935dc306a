const texts: Readonly<Record<string, string>> = {
  HostConfig: '{ "release": [], "local": ["localhost", "127.0.0.1", "[::1]"] }',
  AssetsVersionsConfig: '{ "assets": { "games": {}, "features": {} } }',
  HockeyAppConfig: `{
    "release": {
      "pack_html5": "casino.html5", "pack_html5_fb": "casino.html5.fb",
      "pack_vip_fb": "casino.vip.fb", "pack_vip_wp": "casino.vip.wp"
    },
    "dev": { "pack": "casino.dev" },
    "logs_interval": 30000
  }`,
};

/** The texts that are built into the client. */
export class Resource {
  static getString(name: string): string | undefined {
    return texts[name];
  }
}
