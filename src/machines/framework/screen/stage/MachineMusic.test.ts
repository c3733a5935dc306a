import { expect, test } from 'vitest';
import { type PlaybackSettings, SoundResource } from '#engine/audio/SoundResource';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { SoundNode } from '#engine/nodes/media/SoundNode';
import { headlessGame } from '#test/headlessGame';
import { switchSound } from '../../wins/sounds/switchSound';
import { MachineMusic } from './MachineMusic';

class HeardSound extends SoundResource {
  volume = 0;

  override start({ volume }: PlaybackSettings) {
    this.volume = volume;
    return { setVolume: (to: number) => (this.volume = to), setLoop() {}, stop() {} };
  }
}

test('music that a machine begins while its music is off is heard afterwards, and its effects all the time', () => {
  const { game } = headlessGame();
  const scene = new ContainerNode(game);
  const [music, effect] = ['re_spins_bg', 'reel_stop'].map((id) => {
    const sound = new HeardSound();
    const node = Object.assign(new SoundNode(game), { id });
    node.soundPlayer.soundResource = sound;
    scene.addChild(node);
    return sound;
  });
  const volumes = () => ({ music: music!.volume, effect: effect!.volume });
  const machineMusic = new MachineMusic(scene);
  machineMusic.stopMusic();
  switchSound(scene, 're_spins_bg', true, true);
  switchSound(scene, 'reel_stop', true);
  expect(volumes()).toEqual({ music: 0, effect: 1 });
  machineMusic.playMusic();
  expect(volumes()).toEqual({ music: 1, effect: 1 });
});
