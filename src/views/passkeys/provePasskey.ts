import { type ApiResult, failure, responseIsSuccess } from '@/net/http';
import { canUsePasskeys, signWithPasskey } from '@/platform/passkeys';
import { l10nTranslate } from '@/texts';
import { explainPasskeyError } from './explainPasskeyError';
import { readPasskeyRequest } from './readOptions';
import { fetchPasskeyRequest, type PasskeyOwner, validatePasskey } from './requests';

/**
 * Lets the user sign a challenge of the exchange with a passkey. Its data is the token that stands
 * for the proof; a result without one is no proof.
 */
export async function provePasskey(owner: PasskeyOwner): Promise<ApiResult<string>> {
  try {
    if (!(await canUsePasskeys())) {
      return failure('-1', l10nTranslate('mine_passkeyDeviceNotSupported'));
    }
    const options = await fetchPasskeyRequest(owner);
    if (!options.data) return failure(options.code, options.msg);
    const request = readPasskeyRequest(options.data.publicKeyCredentialRequestOptions);
    const validated = await validatePasskey(await signWithPasskey(request));
    const { data: token } = validated;
    if (responseIsSuccess(validated) && token) return { ...validated, data: token };
    return failure('-1', validated.msg);
  } catch (error) {
    return failure('-1', explainPasskeyError(error));
  }
}
