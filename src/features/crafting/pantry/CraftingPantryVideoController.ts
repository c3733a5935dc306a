import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { IVideoStreamingController } from '../../common/video/VideoStreamingController';
import { VideoStreamingInfo, VideoStreamingPopupType } from '../../common/video/VideoStreamingInfo';
import { defaultVideoUrlProvider } from '../../common/video/videoUrlProviders';

class CraftingPantryVideoUrlProvider extends defaultVideoUrlProvider(
  (resolver) => `${resolver.getRemoteAssetsBaseAddress()}Crafting/pantry.webm`,
) {}

/** Shows once what the pantry is for. */
export class CraftingPantryVideoController extends UiController {
  private readonly videoUrlProvider = new CraftingPantryVideoUrlProvider();
  private readonly videoStreamingController = inject(IVideoStreamingController);

  protected override async onStartAsync() {
    const info = new VideoStreamingInfo(
      this.screen,
      await this.videoUrlProvider.getVideoUrl(),
      VideoStreamingPopupType.Closing,
    );
    await this.videoStreamingController.showAsync(info, this.stopToken);
  }
}
