/** The faces among which a player chooses, ordered by avatar id. */
export const avatars = `smiling face with sunglasses, fox, panda, lion, koala, frog, tiger face, owl, penguin, cat face,
  dog face, unicorn, bear, monkey face, rabbit face, dragon face, robot, alien, cowboy hat face, mage, princess,
  pig face, wolf, ghost`.split(/,\s+/);
