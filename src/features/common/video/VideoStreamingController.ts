import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { type VideoStreamingInfo, VideoStreamingPopupType } from './VideoStreamingInfo';

export class VideoStreamingController {
  private readonly controls = inject(IUiControlFactory);

  /** Resolves when the video's popup is closed. */
  async showAsync({ viewContext, videoLink, popupType }: VideoStreamingInfo, token?: CancellationToken): Promise<void> {
    const { ClosingVideoContentPopup, VideoContentPopup } = await import('./VideoContentPopup');
    const type = popupType === VideoStreamingPopupType.Closing ? ClosingVideoContentPopup : VideoContentPopup;
    using view = await this.controls.createAndInitializeAsync(type, { token });
    runAndForget(view.startAsync(videoLink, token), this, 'Could not play the video');
    await viewContext.showModalPopupV3Async(view, token);
  }
}
export { VideoStreamingController as IVideoStreamingController };
