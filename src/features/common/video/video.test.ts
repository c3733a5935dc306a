import { expect, test, vi } from 'vitest';
import { HeadlessVideoPlayer } from '#engine/video/HeadlessVideoPlayer';
import { VideoPlayerError } from '#engine/video/VideoPlayerError';
import { assetPack, configTable } from '#framework/api/assets/AssetsApi.standin';
import { headlessClient } from '#test/headlessClient';
import { VideoContentPopup } from './VideoContentPopup';
import { VideoPlayerModule } from './VideoPlayerModule';
import { VideoStreamingController } from './VideoStreamingController';
import { VideoStreamingInfo, VideoStreamingPopupType } from './VideoStreamingInfo';

const url = 'http://game.test/assets/clip.webm';

async function start(settings?: Record<string, boolean | number>) {
  const client = await headlessClient(new VideoPlayerModule());
  if (settings) {
    client.server.add(assetPack('VideoPlayer_PlayerSettings', { Config_Settings: configTable([settings]) }));
  }
  const show = (type?: VideoStreamingPopupType) =>
    client.scope.resolve(VideoStreamingController).showAsync(new VideoStreamingInfo(client.context, url, type));
  return { ...client, show };
}

test.each([true, false])(
  'a video silences the music and offers a replay (adaptive player: %s)',
  async (useAdaptivePlayer) => {
    const { show, see, press, play, music } = await start({ useAdaptivePlayer });
    const shown = show();
    const { nodes } = await see(VideoContentPopup);
    await press(nodes.replayBtn);
    expect(music.isPlaying).toBe(false);
    await press(nodes.closeBtn);
    await play(shown);
    expect(music.isPlaying).toBe(true);
  },
);

test('the closing popup ends with its video', async () => {
  const { show, play } = await start();
  await play(show(VideoStreamingPopupType.Closing));
});

test.each([
  ['fails', (player: HeadlessVideoPlayer) => player.mediaFailed.emit(VideoPlayerError.NetworkError), 1],
  ['shows no frame in time', () => {}, 0],
])('a video that %s ends the closing popup', async (_what, open, reports) => {
  const { show, play, analytics, takeErrors, music } = await start({ initDelay: 3000 });
  using _ = vi.spyOn(HeadlessVideoPlayer.prototype, 'open').mockImplementation(function (this: HeadlessVideoPlayer) {
    open(this);
  });
  const { milliseconds } = await play(show(VideoStreamingPopupType.Closing));
  const reported = analytics.filter((event) => JSON.stringify(event).includes('video_fail'));
  expect({
    reports: reported.length,
    errors: takeErrors().length,
    waited: milliseconds >= 3000,
    music: music.isPlaying,
  }).toEqual({ reports, errors: reports, waited: !reports, music: true });
});
