import type { ContentTypeReaderManager } from '../content/readers';
import { ContainerNode } from '../nodes/ContainerNode';
import {
  AnyMesh,
  MeshData,
  SkinnedMeshData,
  TexturedMesh,
  TexturedSkinnedMesh,
} from '../nodes/effects/meshes/meshData';
import { ParticleEffect } from '../nodes/effects/particles/ParticleEffect';
import { TextureSheet } from '../nodes/sprites/TextureSheet';
import { AbstractGlyphMap } from '../text/AbstractGlyphMap';
import { PackageBitmapGlyphReader } from '../text/glyphMapReaders';
import {
  PackageAnyMeshReader,
  PackageMeshReader,
  PackageSkinnedMeshReader,
  PackageTexturedMeshReader,
  PackageTexturedSkinnedMeshReader,
} from './meshReaders';
import { PackageParticlesReader } from './PackageParticlesReader';
import { PackageSpriteReader } from './PackageSpriteReader';
import { SceneV3TypeReader } from './SceneV3TypeReader';

/** Registers the readers of scenes, which serve the older scene objects too, and of what they show. */
export class SceneReadersInstaller {
  constructor(readers: ContentTypeReaderManager) {
    readers
      .addPackageReader(ContainerNode, new SceneV3TypeReader())
      .addPackageReader(TextureSheet, new PackageSpriteReader())
      .addPackageReader(AbstractGlyphMap, new PackageBitmapGlyphReader())
      .addPackageReader(ParticleEffect, new PackageParticlesReader())
      .addPackageReader(MeshData, new PackageMeshReader())
      .addPackageReader(SkinnedMeshData, new PackageSkinnedMeshReader())
      .addPackageReader(TexturedMesh, new PackageTexturedMeshReader())
      .addPackageReader(TexturedSkinnedMesh, new PackageTexturedSkinnedMeshReader())
      .addPackageReader(AnyMesh, new PackageAnyMeshReader());
  }
}
