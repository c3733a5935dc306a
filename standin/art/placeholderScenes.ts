import { BinaryPackage } from '#engine/content/BinaryPackage';
import { ContentException } from '#engine/content/ContentException';
import type { IContentManager } from '#engine/content/IContentManager';
import { MemoryStream } from '#engine/content/streams';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { SceneV3Resource } from '#engine/package/sceneResources';
import { SceneV3Builder } from '#engine/package/SceneV3Builder';
import { fillPath, type SceneContract } from '#engine/scene/contract';
import type { Game } from '#engine/scene/Game';
import { scenesIn } from './contracts';
import { placeholderPackage } from './placeholderPackage';

const parsed = new WeakMap<SceneContract, SceneV3Resource>();

/**
 * A placeholder scene without a server: through the same bytes as in the browser, from a contract or from the path of
 * one in a scene file. Without a content manager its pictures stay empty.
 */
export function buildPlaceholderScene(game: Game, scene: string | SceneContract, content?: IContentManager) {
  const contract = typeof scene === 'string' ? contractAt(scene) : scene;
  if (!parsed.has(contract)) parsed.set(contract, parse(contract));
  return new SceneV3Builder(game, content).buildScene(parsed.get(contract)!) as ContainerNode;
}

function contractAt(path: string): SceneContract {
  const [folder, name] = split(path);
  const contract = scenesIn(folder).get(name);
  if (!contract) throw new ContentException(`no scene file declares '${path}'`);
  return contract;
}

function parse(contract: SceneContract): SceneV3Resource {
  const [folder, name] = split(fillPath(contract.path));
  const bytes = placeholderPackage(folder, new Map([[name, contract]]));
  return new BinaryPackage(new MemoryStream(bytes), false, folder).readResource(SceneV3Resource, name)!;
}

function split(path: string) {
  const parts = path.split('/').filter(Boolean);
  return [parts.slice(0, -1).join('/'), parts.at(-1)!] as const;
}
