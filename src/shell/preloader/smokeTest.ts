// For those who work on the shell: run in place of the preloader, it shows whether surface, files and frames work.
import { host } from '../envelope/host';
import { shell } from '../envelope/shell';
import { SpritePainter } from './SpritePainter';

const view = host.__native.getGameView();
const gl = view.getContext('webgl');
const painter = new SpritePainter(gl);
const halfWidth = (640 * view.height) / 602 / view.width;
host.__native.log('Smoke test:', view.width, view.height);

painter.getImage('assets/images/owl.png').then((owl) => {
  shell.__onFrame = () => {
    painter.begin(view.width, view.height, gl.SRC_ALPHA);
    if (owl) painter.draw(owl, -halfWidth, -1, halfWidth, 1);
  };
}, shell.__onError);
