import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/**
 * Returns 32 lower-case hex digits. Only for signatures that the exchange requires: MD5 offers no
 * protection.
 */
export const md5Hex = (text: string) => bytesToHex(md5(utf8ToBytes(text)));
