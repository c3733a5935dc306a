import { fillPath } from '#engine/scene/contract';
import { ResourcePathAttribute } from './ResourcePathAttribute';
import { YesNo } from './YesNo';

/** A path whose braces are filled in order. A machine's folder at its start is no part of it. */
export class TemplateResourcePathAttribute extends ResourcePathAttribute {
  private readonly template: string;

  constructor(
    template: string,
    /** It does not change the paths. */
    readonly flag = YesNo.No,
  ) {
    super();
    this.template = template.replace(/^game\d+\//, '');
  }

  getBasePath() {
    return this.template;
  }

  getPath(values: readonly unknown[] = []) {
    return fillPath(this.template, values);
  }
}
