/** The pictures of what a pet can wear, by id. Their names stand in `PetAccessory`. */
export const accessoryPictures = {
  1: 'top hat',
  2: 'glasses',
  3: 'necktie',
  4: 'ribbon',
  5: 'scarf',
  6: 'crown',
  7: 'sunglasses',
  8: 'billed cap',
  9: 'graduation cap',
  10: 'guitar',
  11: 'hibiscus',
  12: 'balloon',
} as const;
