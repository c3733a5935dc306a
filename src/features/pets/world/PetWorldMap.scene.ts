import { button, holder, scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const area = (of: string, at: readonly [number, number]) =>
  button()
    .with({ look: 'none', size: [110, 110], at })
    .containing({ picture: thing(of, 100) });

export const petWorldMap = scene({
  path: 'PetCommon/WorldMap/map.object',
  root: 'popup',
  title: 'Pet Valley',
  size: [820, 460],
  nodes: {
    backgroundHolder: holder(420, 320).with({ pin: 'center' }),
    dragonValleyBtn: area('dragon face', [60, 80]),
    tigerSavannahBtn: area('tiger face', [220, 60]),
    yetiIceWorldBtn: area('snowman', [380, 80]),
    turtleSeaWorldBtn: area('turtle', [540, 60]),
    corgiCastleBtn: area('dog face', [130, 260]),
    pandaForestBtn: area('panda', [330, 270]),
    unicornMountainBtn: area('unicorn', [540, 250]),
    closeBtn: button(),
  },
});
