import { Disposable } from '../resources/Disposable';
import type { AudioDevice } from './AudioDevice';
import type { SourceVoice } from './SourceVoice';

/** Lends source voices, and keeps some of those that come back. */
export class VoiceManager extends Disposable {
  /** The oldest first. */
  private readonly used = new Set<SourceVoice>();
  private readonly idle: SourceVoice[] = [];

  constructor(
    private readonly device: AudioDevice,
    readonly soundSources: number,
    private readonly cachedSoundSources: number,
  ) {
    super();
  }

  get usedVoicesCount() {
    return this.used.size;
  }

  /** At the limit the oldest sound that is no loop gives way. Returns nothing where there is none. */
  acquireVoice(): SourceVoice | undefined {
    if (this.isFull) [...this.used].find((voice) => voice.isExpendable)?.finish();
    if (this.isFull || this.isDisposed) return undefined;
    const voice = this.idle.pop() ?? this.device.createSourceVoice();
    this.used.add(voice);
    return voice;
  }

  releaseVoice(voice: SourceVoice) {
    if (!this.used.delete(voice)) return;
    voice.stop();
    voice.ended.clear();
    voice.output = undefined;
    if (this.idle.length < this.cachedSoundSources) this.idle.push(voice);
    else voice.dispose();
  }

  protected override onDisposing() {
    for (const voice of [...this.used, ...this.idle.splice(0)]) voice.dispose();
    this.used.clear();
  }

  private get isFull() {
    return this.used.size >= this.soundSources;
  }
}
