// The second script that the shell runs: a first picture, and then the services, which load the client.
import { host, publish } from '../envelope/host';
import { NativePreloader } from './NativePreloader';
import { DESIGN_HEIGHT } from './PreloaderElement';

const servicesDelay = 10;

const view = host.__native.getGameView();
const preloader = new NativePreloader(view, Math.ceil((view.width * DESIGN_HEIGHT) / view.height), DESIGN_HEIGHT);

function drawPreloader() {
  if (!preloader.dead) return preloader.drawFrame();
  preloader.dispose();
  for (const name of ['__drawPreloader', '__nativePreloader']) Reflect.deleteProperty(globalThis, name);
}

publish({ __nativePreloader: preloader, __drawPreloader: drawPreloader });
setTimeout(() => {
  document.body.appendChild(Object.assign(document.createElement('script'), { src: 'public/client/native-glue' }));
}, servicesDelay);
