import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** 32 lower-case digits. For signatures that the exchange asks for; it protects nothing by itself. */
export const md5Hex = (text: string) => bytesToHex(md5(utf8ToBytes(text)));
