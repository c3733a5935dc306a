import { list, string } from '#core/records/fields';

export class GamePackageDto {
  url = string();
  cache_id = string();
  size = 0;
  version = string();
}

/** The packages that one machine is downloaded as. */
export class GameResponseDto {
  /** "game" and the machine's id. */
  resource_name = string();
  packages = list(GamePackageDto);
  error = string();
}

export class ResourceVersionInfo {
  resource_name = string();
  ver = string();
  min_version = string();
  max_version = string();
}
