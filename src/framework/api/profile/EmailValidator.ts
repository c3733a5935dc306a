const address = /^[-]*\w+([-+.']\w+)*[-]*@(\[*\w+)([-.]\w+)*\.\w+([-.]\w+\])*$/i;

export class EmailValidator {
  /** Trimming is left to the caller. */
  isValid(text: string | undefined): boolean {
    return address.test(text ?? '');
  }
}
export { EmailValidator as IEmailValidator };
