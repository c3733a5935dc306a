import { ticketSide } from './Slot188Config';

const places = Array.from({ length: ticketSide }, (_, index) => index);

/** The cells of each row, column and diagonal of a ticket. */
export const ticketLines: readonly (readonly number[])[] = [
  ...places.map((row) => places.map((column) => row * ticketSide + column)),
  ...places.map((column) => places.map((row) => row * ticketSide + column)),
  places.map((place) => place * ticketSide + place),
  places.map((place) => (place + 1) * (ticketSide - 1)),
];

/** The first line that is marked throughout, or nothing: then the ticket has won by the star on one of its cells. */
export const findWinLine = (crossed: readonly number[]) => [
  ...(ticketLines.find((line) => line.every((position) => crossed.includes(position))) ?? []),
];
