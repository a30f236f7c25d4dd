import type { Call } from '../../../http/route';
import { faceAddress } from '../../profile/faces';
import type { Leader } from './Leader';

/** Pictures that the exchange has drawn itself are known by their file. */
export const avatarOf = (call: Call, { profile: { avatar } }: Leader) =>
  /^\w+\.svg$/.test(avatar) ? faceAddress(call, avatar) : avatar;
