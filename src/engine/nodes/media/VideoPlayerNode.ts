import { VoiceCategory } from '../../audio/VoiceCategory';
import { Quad } from '../../graphics/batch/Quad';
import type { RenderContext } from '../../graphics/RenderContext';
import type { Game } from '../../scene/Game';
import type { AbstractVideoPlayer } from '../../video/AbstractVideoPlayer';
import { AbstractNode } from '../AbstractNode';

/** Shows the picture of a video player at its frame bounds, and gives it the game's volume. It owns the player. */
export class VideoPlayerNode extends AbstractNode {
  private readonly quad = new Quad();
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
  }

  override draw({ spriteBatch }: RenderContext) {
    const { frameTexture } = this.player.getFrame();
    if (!frameTexture) return;
    const { width, height } = this.player.frameBounds;
    const { worldTransform, worldColor } = this.transformModel;
    spriteBatch.draw(frameTexture, this.quad.setCorners(0, 0, width, height), worldTransform, worldColor);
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
