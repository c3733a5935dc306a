import { inject } from '#core/di/inject';
import { FieldPathTools } from '#core/records/FieldPathTools';
import { publicHost } from '../buildSettings';
import { NativeDynamicConfig } from './NativeDynamicConfig';

export interface Environment {
  readonly name: string;
  readonly resourcesServer: string;
}

/** The stages that a developer can choose from: those of the dynamic configuration. */
export class EnvironmentsService {
  private readonly config = inject(NativeDynamicConfig);

  async getEnvironmentsInfo(): Promise<Environment[]> {
    if (!this.config.getAll()) await this.config.initialize();
    return Object.entries(this.config.getAll()?.stage_specific ?? {}).map(([name, stage]) => {
      const server = FieldPathTools.getFieldByPath(stage, ['servers', 'resources_server']);
      return { name, resourcesServer: typeof server === 'string' ? server : `https://${publicHost}` };
    });
  }

  getEnvironmentByName(environments: readonly Environment[], name: string): Environment | undefined {
    return environments.find((environment) => environment.name === name);
  }
}
