import { ArgumentException } from '../errors';
import { ExternalApi } from './ExternalApi';

const widths = new Map([
  [320, 480],
  [480, 854],
  [640, 1136],
]);

/** The size for which the art of this build is drawn. */
export class ScreenResolution {
  static HEIGHT = 640;
  static WIDTH = 1136;
  static HEIGHT_COEFFICIENT = 1;
  static SIZE = '1136x640';

  static initialize(host = ExternalApi.instance) {
    const height = Number.parseInt(host.getResoursesHeight(), 10);
    const width = widths.get(height);
    if (!width) throw new ArgumentException(`Requested value \`${height}\` was not found.`);
    this.HEIGHT = height;
    this.WIDTH = width;
    this.HEIGHT_COEFFICIENT = height / 640;
    this.SIZE = `${width}x${height}`;
  }
}
