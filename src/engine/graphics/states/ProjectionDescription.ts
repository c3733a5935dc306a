import { Description } from '../Description';
import { ProjectionMode } from '../enums';
import { Matrix4D } from '../math/Matrix4D';
import type { IRectangle } from '../math/RectangleBase';
import { RectangleF } from '../math/RectangleF';

export class ProjectionDescription extends Description {
  mode = ProjectionMode.Orthogonal;
  /** What of the scene is seen; y grows downwards. */
  planes = new RectangleF();
  near = 0;
  far = 0;
  /** This is in radians. */
  fieldOfView = 0;
  aspect = 1;
  /** It acts before the projection. */
  transform = new Matrix4D();

  constructor(fields?: Partial<ProjectionDescription>) {
    super();
    this.assign(fields);
  }

  static orthogonal(planes: IRectangle) {
    return new ProjectionDescription({ planes: new RectangleF().copyFrom(planes) });
  }
}
