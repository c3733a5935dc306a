import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { IDynamicConfigProvider } from '#framework/assets/dynamic/IDynamicConfigProvider';

export class VideoPlayerSettings {
  useAdaptivePlayer = true;
  /** How many milliseconds the adaptive player waits for its first frame. */
  initDelay = 10_000;
}

export class VideoPlayerSettingsProvider {
  private readonly tables = inject(IDynamicConfigProvider);

  async getVideoSettingsAsync(token?: CancellationToken): Promise<VideoPlayerSettings | undefined> {
    return (
      await this.tables.getDynamicAssetsConfigAsync(
        VideoPlayerSettings,
        'VideoPlayer_PlayerSettings',
        'Config_Settings',
        token,
      )
    )?.[0];
  }
}

export class VideoPlayerAssetsProvider {
  private readonly provider = new VideoPlayerSettingsProvider();

  /** Settings that are missing or damaged keep no video from playing: the defaults serve then. */
  async getSettingsAsync(token?: CancellationToken): Promise<VideoPlayerSettings> {
    const settings = await guardAsync(this, 'Could not read the video settings', () =>
      this.provider.getVideoSettingsAsync(token),
    );
    token?.throwIfCancellationRequested();
    return settings ?? new VideoPlayerSettings();
  }
}
