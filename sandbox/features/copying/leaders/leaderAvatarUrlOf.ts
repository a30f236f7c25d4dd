import type { Call } from '../../../http/route';
import { avatarUrlOf } from '../../profile/avatars';
import type { Leader } from './Leader';

/** Returns the URL of the avatar. Pictures that the exchange generates are stored by file name. */
export const leaderAvatarUrlOf = (call: Call, { profile: { avatar } }: Leader) =>
  /^\w+\.svg$/.test(avatar) ? avatarUrlOf(call, avatar) : avatar;
