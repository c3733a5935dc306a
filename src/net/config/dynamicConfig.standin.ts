import { routes } from '#standin/answers';
import { namedMachineIds } from '#standin/art/machines';
import { assetPackages } from '#standin/assetPackages';

export default routes({
  // Under any name, and the same for every stage.
  'GET /config/{name}': ({ url: { origin } }) => ({
    common: {
      servers: {
        api_path: `${origin}/api/`,
        assets_url: 'assets?keys={0}&height={1}&ratio={2}&type={3}&version={4}',
        machine_cards_url: `${origin}/assets/MachineCards/`,
        remote_assets_url: `${origin}/assets/`,
      },
      other: {
        version: 1_700_000_000,
        app_name: 'casino',
        remote_assets_packages: assetPackages(),
        remote_assets_max_attempts: 3,
        remote_assets_attempt_time_out: 5,
        // Services that the stand-in does not play.
        delete_account_url: '',
        appboy_sdk_key: '',
        appboy_sender_id: '',
      },
      loyalty: {
        url: `${origin}/gildmark`,
        app_key: 'casino',
        production_host: origin,
        instrument_url: `${origin}/gildmark/instrument`,
      },
      machines: { ids: namedMachineIds() },
      payments: { tolv_environment: 'SANDBOX' },
      social: { fb_api_version: 'v1', fb_friends_page_size: 50 },
    },
    platform_specific: { WEB: {} },
    stage_specific: { Local: {}, Prod: {} },
  }),
});
