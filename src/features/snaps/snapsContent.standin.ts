import { artItems, assetPack, configTable } from '#framework/api/assets/AssetsApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

interface Photo {
  readonly id: number;
  readonly name: string;
  /** The picture that shows it. */
  readonly picture: string;
  readonly orientation: 'Left' | 'Straight' | 'Right';
  readonly isSpecial: boolean;
}
interface PhotoSet {
  readonly id: number;
  readonly title: string;
  readonly photos: readonly Photo[];
}

const photosPerSet = 4;
const orientations = ['Left', 'Right', 'Straight', 'Left'] as const;
/** The last of each set is the special one, to which footprints lead. */
const animals: readonly [title: string, ...animals: string[]][] = [
  ['Savanna', 'Elephant', 'Giraffe', 'Zebra', 'Lion: lion'],
  ['Jungle', 'Parrot', 'Gorilla', 'Monkey', 'Tiger: tiger'],
  ['River', 'Flamingo', 'Crocodile', 'Otter', 'Hippo: hippopotamus'],
];

export const photoSets: readonly PhotoSet[] = animals.map(([title, ...names], set) => ({
  id: set + 1,
  title,
  photos: names.map((text, place) => {
    const [name = '', picture = name.toLowerCase()] = text.split(': ');
    const isSpecial = place === photosPerSet - 1;
    return { id: photosPerSet * set + place + 1, name, picture, orientation: orientations[place]!, isSpecial };
  }),
}));
export const allPhotos = photoSets.flatMap(({ photos }) => photos);
export const setOf = (photoId: number) => photoSets.find(({ photos }) => photos.some(({ id }) => id === photoId))!;
export const addressOf = ({ picture }: Photo) => `/assets/Raraz/${picture.replaceAll(' ', '-')}.png`;

const releaseName = 'DeziriRezuzo';
const artKey = `${DynamicAssetKey.Raraz}_${releaseName}`;

const tutorialTexts = [
  'Spin any machine, and the character walks up the trail.',
  'At each fork, choose a way. Most ways hold a photo!',
  'Follow footprints before their time is over,\nand you find a special animal.',
  'Four photos complete a set.',
  'All sets together win the big prize of the album!',
];
const tutorialPictures = ['slot-machine', 'framed-picture', 'footprints', 'open-book', 'trophy'];

export default [
  assetPack(DynamicAssetKey.Raraz, { Config_CommonConfig: configTable([{ releaseName }]) }),
  assetPack(artKey, {
    Art_Album: artItems({ logo: '/assets/Raraz/camera.png' }),
    Art_Widget: artItems({ logo: '/assets/Raraz/framed-picture.png' }),
    Art_RewardPopups: artItems({
      setComplete: '/assets/Raraz/open-book.png',
      albumComplete: '/assets/Raraz/trophy.png',
      reComplete: '/assets/Raraz/framed-picture.png',
    }),
    Art_SidePanel: [
      'Object',
      {
        common: { misteryBox: '/assets/Raraz/camera.png' },
        trailSegments: {
          meadow: '/assets/Raraz/trail-meadow.png',
          forest: '/assets/Raraz/trail-forest.png',
          lake: '/assets/Raraz/trail-lake.png',
        },
        animals: Object.fromEntries(allPhotos.map((photo) => [photo.id, addressOf(photo)])),
      },
    ],
    Art_Photos: artItems({
      ...Object.fromEntries(
        allPhotos.flatMap((photo) => [
          [`photo${photo.id}Available`, addressOf(photo)],
          [`photo${photo.id}Unavailable`, addressOf(photo)],
        ]),
      ),
      specialPhotoFrame: '/assets/Raraz/glowing-star.png',
    }),
    Art_Walkthrough: artItems({
      Step1: '/assets/Raraz/person-walking.png',
      Step2: '/assets/Raraz/slot-machine.png',
      Step2Spin: '/assets/Raraz/backhand-index-pointing-down.png',
      Step3: '/assets/Raraz/framed-picture.png',
    }),
    Art_Tutorial: artItems({
      ...Object.fromEntries(tutorialPictures.map((name, page) => [`page${page + 1}`, `/assets/Raraz/${name}.png`])),
      ...Object.fromEntries(tutorialTexts.map((words, page) => [`text${page + 1}`, words])),
      video: '/assets/Raraz/tutorial.mp4',
    }),
    Config_Sets: configTable([
      { setId: 0, title: 'Safari Album', leftPageLayout: '', rightPageLayout: '', setCompleteTitle: '' },
      ...photoSets.map(({ id, title }) => ({
        setId: id,
        title,
        leftPageLayout: id % 2 ? 'StairsUp' : 'StairsDown',
        rightPageLayout: id % 2 ? 'StairsDown' : 'StairsUp',
        setCompleteTitle: `You have found all animals of the ${title.toLowerCase()}!`,
      })),
    ]),
    Config_Photos: configTable(
      photoSets.flatMap(({ id: setId, photos }) =>
        photos.map(({ id: photoId, name: photoName, orientation }) => ({ setId, photoId, photoName, orientation })),
      ),
    ),
    Config_TrailSettings: configTable([
      { visibleTrailLengthsPerBarSize: 2.2, ftPerBarSize: 500, handIndicatorDelayMs: 4000 },
    ]),
    Config_SidePanel: configTable([{ forceShowTrailWhenFinishBar: true, forceShowTrailWhenCollectingPrize: true }]),
    Config_TrailSegments: configTable([{ segment: 'meadow' }, { segment: 'forest' }, { segment: 'lake' }]),
    Config_PickOptions: configTable(
      ['Forest', 'Lake', 'Hill', 'Cave', 'Meadow', 'Bridge', 'Valley'].map((text) => ({ text })),
    ),
    Config_BubbleChat: configTable([
      { triggerType: 'EnterMachine', message: 'Spin, and I walk!', parameter: 0 },
      { triggerType: 'EnterMachine', message: 'My camera is ready!', parameter: 0 },
      { triggerType: 'ClickOnRider', message: 'Spin to move me on!', parameter: 0 },
      { triggerType: 'ClickOnRider', message: 'Higher bets make me faster!', parameter: 0 },
      { triggerType: 'AtViewpoint', message: 'Which way shall I go?', parameter: 0 },
      { triggerType: 'AtViewpointEveryXSpins', message: 'Choose a sign, please!', parameter: 3 },
      { triggerType: 'NearViewpoint', message: 'I see a fork ahead!', parameter: 100 },
      { triggerType: 'MomentumFail', message: 'Oh no, it ran away!', parameter: 0 },
    ]),
    Config_TutorialPages: configTable([
      { pageNumber: 4, rewardType: 'Set', setId: 1 },
      { pageNumber: 5, rewardType: 'Album', setId: 0 },
    ]),
    Config_ReCompletePopup: configTable([
      {
        reCompletePopupLine1: 'Your album is complete.',
        reCompletePopupLine2: 'Start again, and win all its prizes once more!',
        reCompletePopupButton: 'Start again',
        albumCompletePopup: 'All animals of the safari are in your album!',
      },
    ]),
    Config_PaymentPageTriggers: configTable([
      {
        triggerType: 'FirstLobby',
        secondsInMomentum: 0,
        isActiveBool: false,
        cooldown: 5,
        getIsPersistedCooldown: true,
        cooldownKey: 'SnapsFirstLobby',
      },
      {
        triggerType: 'ChaseLost',
        secondsInMomentum: 0,
        isActiveBool: true,
        cooldown: 3,
        getIsPersistedCooldown: false,
        cooldownKey: '',
      },
      {
        triggerType: 'Momentum',
        secondsInMomentum: 300,
        isActiveBool: true,
        cooldown: 3,
        getIsPersistedCooldown: false,
        cooldownKey: '',
      },
    ]),
  }),
];
