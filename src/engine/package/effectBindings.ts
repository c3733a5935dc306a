import { LightMapNode } from '../nodes/effects/lights/lightMapNodes';
import {
  BlendTransformNode,
  InverseKinematic2Node,
  InverseKinematic3Node,
} from '../nodes/effects/meshes/constraintNodes';
import { BonesNode } from '../nodes/effects/meshes/meshNodes';
import { ParticleRendererNode } from '../nodes/effects/particles/ParticleRendererNode';
import { CameraNode } from '../nodes/effects/space/CameraNode';
import { DirectionLightNode, MultiLightModelNode, PointLightNode } from '../nodes/effects/space/lightNodes';
import { ViewNode } from '../nodes/effects/space/ViewNode';
import type { SceneBuild } from './SceneBuild';

const modelOf = (scene: SceneBuild, nodeIndex: number) => scene.node(nodeIndex).transformModel;

export function bindBones(scene: SceneBuild) {
  for (const { skinnerNodeIndex, boneNodeIndices } of scene.pick(scene.records.boneBindings, scene.lists.boneIndices)) {
    scene.node(skinnerNodeIndex, BonesNode).boneModels = boneNodeIndices.map((index) => modelOf(scene, index));
  }
}

export function bindConstraints(scene: SceneBuild) {
  const { records, lists } = scene;
  for (const binding of scene.pick(records.blendTransformBindings, lists.blendTransformIndices)) {
    scene.node(binding.blendNodeIndex, BlendTransformNode).blendTransform.target = modelOf(scene, binding.targetIndex);
  }
  for (const binding of scene.pick(records.inverseKinematic2Bindings, lists.inverseKinematic2Indices)) {
    const { constraint } = scene.node(binding.ikNodeIndex, InverseKinematic2Node);
    constraint.target = modelOf(scene, binding.targetIndex);
    constraint.bone2 = modelOf(scene, binding.bone2Index);
  }
  for (const binding of scene.pick(records.inverseKinematic3Bindings, lists.inverseKinematic3Indices)) {
    const { constraint } = scene.node(binding.ikNodeIndex, InverseKinematic3Node);
    constraint.target = modelOf(scene, binding.targetIndex);
    constraint.bone2 = modelOf(scene, binding.bone2Index);
    constraint.bone3 = modelOf(scene, binding.bone3Index);
  }
}

export function bindParticlePoints(scene: SceneBuild) {
  const { records, lists } = scene;
  for (const binding of scene.pick(records.magneticPointBindings, lists.magneticPointIndices)) {
    const particles = scene.node(binding.particleNodeIndex, ParticleRendererNode);
    particles.magneticPointModel = modelOf(scene, binding.magneticPointModelIndex);
  }
  for (const binding of scene.pick(records.blendPositionBindings, lists.blendPositionIndices)) {
    const particles = scene.node(binding.particleNodeIndex, ParticleRendererNode);
    particles.blendPositionModel = modelOf(scene, binding.blendPositionModelIndex);
  }
}

export function bindLightMaps(scene: SceneBuild) {
  for (const binding of scene.pick(scene.records.lightMapNodeBindings, scene.lists.lightMapNodeIndices)) {
    const { renderer } = scene.node(binding.lightMapNodeIndex, LightMapNode);
    renderer.lightTransform = modelOf(scene, binding.lightTransformNodeIndex);
    renderer.lightMapRenderTransform = modelOf(scene, binding.lightMapRenderTransformNodeIndex);
  }
}

export function bindViews(scene: SceneBuild) {
  const { records, lists } = scene;
  for (const { viewNodeIndex, cameraNodeIndex } of scene.pick(records.cameraBindings, lists.cameraIndices)) {
    scene.node(viewNodeIndex, ViewNode).viewModel.cameraModel = scene.node(cameraNodeIndex, CameraNode).cameraModel;
  }
  for (const { viewNodeIndex, viewPortNodeIndex } of scene.pick(records.viewBindings, lists.viewIndices)) {
    scene.node(viewNodeIndex, ViewNode).viewPortNode = scene.node(viewPortNodeIndex);
  }
}

export function bindLights(scene: SceneBuild) {
  const { records, lists } = scene;
  const lightsAt = (index: number) => scene.node(index, MultiLightModelNode).multiLightModel;
  for (const binding of scene.pick(records.pointLightBindings, lists.pointLightIndices)) {
    const { lightModel } = scene.node(binding.pointLightNodeIndex, PointLightNode);
    lightsAt(binding.multiLightModelNodeIndex).addPointLight(lightModel);
  }
  for (const binding of scene.pick(records.directionLightBindings, lists.directionLightIndices)) {
    const { lightModel } = scene.node(binding.directionLightNodeIndex, DirectionLightNode);
    lightsAt(binding.multiLightModelNodeIndex).addDirectionLight(lightModel);
  }
}
