import {
  loadPasskeyService,
  type NewPasskey,
  type PasskeyAssertion,
  type PasskeyCreation,
  type PasskeyRequest,
} from './loadPasskeyService';
import { PasskeyError } from './PasskeyError';

export { PasskeyError, type PasskeyProblem } from './PasskeyError';
export type { NewPasskey, PasskeyAssertion, PasskeyCreation, PasskeyRequest };

export const canUsePasskeys = (): Promise<boolean> =>
  loadPasskeyService()
    .then((service) => service.isSupported())
    .catch(() => false);

/** Lets the user create a passkey on this device. Throws a `PasskeyError` on failure. */
export const createPasskey = (options: PasskeyCreation): Promise<NewPasskey> =>
  loadPasskeyService()
    .then((service) => service.create(options))
    .catch(throwPasskeyError);

/** Lets the user sign a challenge with a passkey. Throws a `PasskeyError` on failure. */
export const signWithPasskey = (request: PasskeyRequest): Promise<PasskeyAssertion> =>
  loadPasskeyService()
    .then((service) => service.sign(request))
    .catch(throwPasskeyError);

function throwPasskeyError(error: unknown): never {
  throw new PasskeyError(error);
}
