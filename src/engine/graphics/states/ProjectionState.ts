import { ProjectionMode } from '../enums';
import { Matrix4D } from '../math/Matrix4D';
import type { IRectangle } from '../math/RectangleBase';
import { ProjectionDescription } from './ProjectionDescription';

export class ProjectionState {
  readonly description: ProjectionDescription;
  readonly projection: Matrix4D;

  constructor(description: ProjectionDescription) {
    this.description = description.clone();
    this.projection = Matrix4D.multiply(description.transform, project(description));
  }

  static create<T extends ProjectionState>(
    type: new (description: ProjectionDescription) => T,
    description: ProjectionDescription,
  ) {
    return new type(description);
  }

  static orthogonal(planes: IRectangle) {
    return new ProjectionState(ProjectionDescription.orthogonal(planes));
  }
}

function project({ mode, planes, near, far, fieldOfView, aspect }: ProjectionDescription) {
  const sides = [planes.x, planes.right, planes.bottom, planes.y] as const;
  switch (mode) {
    case ProjectionMode.Orthogonal:
      return Matrix4D.createOrthogonal(...sides);
    case ProjectionMode.OrthogonalFarNear:
      return Matrix4D.createOrthogonalFarNear(...sides, near, far);
    case ProjectionMode.Perspective:
      return Matrix4D.createPerspective(...sides, near, far);
    case ProjectionMode.PerspectiveFieldOfView:
      return Matrix4D.createPerspectiveFieldOfView(fieldOfView, aspect, near, far);
  }
}
