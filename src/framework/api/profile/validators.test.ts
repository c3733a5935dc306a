import { expect, test } from 'vitest';
import { EmailValidator } from './EmailValidator';
import { UserNameValidationResult, UserNameValidator } from './UserNameValidator';

test.each([
  ["O'Neil+games@mail.example.com", true],
  ['a@[10.0.0.1]', true],
  ['a b@example.com', false],
  ['a@example', false],
  [' a@example.com', false],
  ['a@example.com\n', false],
  ['   ', false],
  [undefined, false],
])('the address %j is valid: %s', (text, isValid) => {
  expect(new EmailValidator().isValid(text)).toBe(isValid);
});

test.each([
  [' Ann 2 .,:;\'"(!?)+-*/= ', UserNameValidationResult.Successful],
  ['Zoë', UserNameValidationResult.InvalidCharacter],
  ['a_b', UserNameValidationResult.InvalidCharacter],
  ['<b>', UserNameValidationResult.InvalidCharacter],
  ['   ', UserNameValidationResult.NullOrWhiteSpace],
  [undefined, UserNameValidationResult.NullOrWhiteSpace],
])('the name %j', (text, result) => {
  expect(new UserNameValidator().validate(text)).toBe(result);
});
