import { VoiceCategory } from '../../audio/VoiceCategory';
import { Quad } from '../../graphics/batch/Quad';
import { RectangleF } from '../../graphics/math/RectangleF';
import type { RenderContext } from '../../graphics/RenderContext';
import type { Game } from '../../scene/Game';
import type { AbstractVideoPlayer } from '../../video/AbstractVideoPlayer';
import { AbstractNode } from '../AbstractNode';
import { drawVeil, VIDEO_VEIL } from '../veil';

/**
 * Shows the picture of a video player at its frame bounds, or a grey veil for a clip that has failed without one, and
 * gives it the game's volume. It owns the player.
 */
export class VideoPlayerNode extends AbstractNode {
  private readonly quad = new Quad();
  private readonly area = new RectangleF();
  private hasFailed = false;
  private readonly voices = [
    this.game.audioDevice.masteringVoice,
    this.game.audioSupport.submixVoiceManager.getVoice(VoiceCategory.Video)!,
  ];

  constructor(
    game: Game,
    readonly player: AbstractVideoPlayer,
  ) {
    super(game);
    for (const voice of this.voices) voice.volumeChanged.add(this.applyVolume, this);
    this.applyVolume();
    player.mediaFailed.add(() => (this.hasFailed = true), this);
    player.frameAvailable.add(() => (this.hasFailed = false), this);
  }

  override draw(context: RenderContext) {
    const { frameTexture } = this.player.getFrame();
    const { width, height } = this.player.frameBounds;
    const { transformModel: model, quad } = this;
    const area = this.area.set(0, 0, width, height);
    if (frameTexture) {
      context.spriteBatch.draw(frameTexture, quad.setBounds(area), model.worldTransform, model.worldColor);
    } else if (this.hasFailed) {
      drawVeil(context, area.isEmpty ? VIDEO_VEIL : area, model);
    }
  }

  protected override onDisposing(disposing: boolean) {
    for (const voice of this.voices) voice.volumeChanged.remove(this.applyVolume, this);
    this.player.dispose();
    super.onDisposing(disposing);
  }

  private applyVolume() {
    this.player.volume = this.voices.reduce((volume, voice) => volume * voice.effectiveVolume, 1);
  }
}
