/*
 * Takes a user from the eligibility check through the application to the outcome of its review,
 * and does the same for later profile changes. `apply` marks the leader's record as waiting;
 * `finishReview` moves it to accepted or refused and tells the user in the inbox. The changed
 * profile of an active trader waits in `newProfile` instead. Failed checks are thrown as refusals,
 * and `canApply` is the one place that turns them into a normal response.
 */
import { inLanguage } from '../../../http/inLanguage';
import { badParameter, optionalText, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import { Refusal, type SignedInCall } from '../../../http/route';
import { WALLETS } from '../../../ledger/Ledger';
import { worthOf } from '../../assets/accounts/worth';
import { futuresAccountOf } from '../../futures/FuturesAccount';
import { addInboxMessage } from '../../messages/messages';
import { isAvatarUrl, storeAvatar } from '../../profile/avatars';
import { profileOf } from '../../session';
import { defineAccountState } from '../../state';
import { type SentPhoto, uploadedPhoto } from '../../support/photos';
import { copiesOf } from '../copies/Copy';
import {
  addApplicant,
  beginToLead,
  type Leader,
  leaderByAccount,
  leadersOf,
  type Profile,
  Review,
} from '../leaders/Leader';

/** Minimum total value of a user's accounts to apply as a lead trader, in USDT. */
const LEAST_WORTH = '1000';
const LONGEST = { nickName: 20, intro: 200 } as const;
const MOST_PROOFS = 5;

/** Attached photos, meant for the reviewers. No response contains them. */
const proofsOf = defineAccountState('proofs of a lead trader', () => ({
  photos: [] as SentPhoto[],
}));

function checkRole({ exchange, account }: SignedInCall) {
  // The first check that fails decides which message the user gets. A refused application doesn't
  // block a new one; only a waiting one does.
  const own = leaderByAccount(exchange, account);
  if (own?.isActive) throw refusals.leadsAlready();
  if (own?.application === Review.waiting) throw refusals.leadReviewRuns();
  if (copiesOf(exchange, account).some(({ isRunning }) => isRunning)) throw refusals.copiesOthers();
  if (!futuresAccountOf(exchange, account).isOpened) throw refusals.futuresNotOpened();
}

/** Doesn't check the balance and the positions: `apply` does. */
export function canApply(call: SignedInCall) {
  try {
    checkRole(call);
    return { canApply: true, errorMsg: '' };
  } catch (error) {
    // Other errors are failures of the program and mustn't be presented as a reason why the user
    // can't apply.
    if (!(error instanceof Refusal)) throw error;
    return { canApply: false, errorMsg: inLanguage(call, error.text) };
  }
}

const worthInAll = ({ exchange, account }: SignedInCall) =>
  worthOf(exchange, account, WALLETS).usdt;

export const assetCheck = (call: SignedInCall) => ({
  totalBalanceUsdt: worthInAll(call).toString(),
  minBalance: LEAST_WORTH,
});

function shortText(body: Record<string, unknown>, name: keyof typeof LONGEST): string {
  const text = (optionalText(body, name) ?? '').trim();
  // Spreading counts code points: 😀 has a `length` of 2 but counts as one character. Spaces at
  // both ends are already gone.
  if ([...text].length > LONGEST[name]) throw badParameter(name);
  return text;
}

/**
 * Returns the URL of the avatar. Uploaded photos get a permanent URL; URLs of other sites are
 * rejected.
 */
function avatarField(call: SignedInCall): string {
  const address = optionalText(call.body, 'avatar')?.trim();
  // If the request names no avatar, the picture of the account is used, or an empty string if
  // there is none.
  if (!address) return String(profileOf(call.exchange, call.account).avatarUrl ?? '');
  if (isAvatarUrl(call, address)) return address;
  const photo = uploadedPhoto(call, address);
  if (!photo) throw badParameter('avatar');
  return storeAvatar(call, photo);
}

function readProfile(call: SignedInCall): Profile {
  const nickName = shortText(call.body, 'nickName');
  if (!nickName) throw badParameter('nickName');
  return { nickName, intro: shortText(call.body, 'intro'), avatar: avatarField(call) };
}

function proofsField(call: SignedInCall): SentPhoto[] {
  // The default covers a missing field only: `null` isn't an array and is rejected. Five photos
  // pass, six don't, and a single unknown address rejects the whole request.
  const { proofAttachments = [] } = call.body;
  if (!Array.isArray(proofAttachments) || proofAttachments.length > MOST_PROOFS) {
    throw badParameter('proofAttachments');
  }
  return proofAttachments.map((address) => {
    const photo = uploadedPhoto(call, address);
    if (!photo) throw badParameter('proofAttachments');
    return photo;
  });
}

export function apply(call: SignedInCall) {
  const { exchange, account } = call;
  checkRole(call);
  const futuresAccount = futuresAccountOf(exchange, account);
  if (worthInAll(call).lt(LEAST_WORTH)) throw refusals.tooLittleToLead(LEAST_WORTH);
  // A contract is listed if its setting separates positions or if one of its open positions is
  // separate. The refusal names every such contract, so the user can merge them in one go.
  const separate = exchange.markets
    .all('futures')
    .filter(
      (contract) =>
        futuresAccount.settingsOf(contract).isSeparate ||
        futuresAccount.positions.some((one) => one.contract === contract && one.isSeparate),
    );
  if (separate.length > 0) {
    throw refusals.mergePositionsFirst(separate.map(({ symbol }) => symbol));
  }
  // Both are read before the record is created or changed, so an invalid field leaves no half-made
  // application behind.
  const [profile, photos] = [readProfile(call), proofsField(call)];
  // Someone who was refused or has led before already has a record, which is used again.
  const leader = leaderByAccount(exchange, account) ?? addApplicant(exchange, account);
  proofsOf(exchange, account).photos = photos;
  leader.application = Review.waiting;
  leader.newProfile = null;
  leader.profile = profile;
  return true;
}

/** Withdraws an application that is under review or was refused. */
export function giveUpApplication({ exchange, account }: SignedInCall) {
  const leader = leaderByAccount(exchange, account);
  if (!leader || leader.application === Review.accepted) throw refusals.noLeader();
  // `since` is null as long as the user has never led. Such a record is deleted, while that of a
  // former trader is kept.
  if (leader.since === null) leadersOf(exchange).delete(account.uid);
  else leader.application = Review.accepted;
  return true;
}

export function changeProfile(call: SignedInCall) {
  const leader = activeLeader(call);
  // Only a waiting change blocks the next one. A change that was already decided is replaced.
  if (leader.newProfile?.review === Review.waiting) throw refusals.leadReviewRuns();
  textField(call.body, 'nickName');
  leader.newProfile = { profile: readProfile(call), review: Review.waiting };
  return true;
}

/**
 * Handlers for lead traders get their record here. Users without one, applicants and former
 * traders all end with the same refusal.
 */
export function activeLeader({ exchange, account }: SignedInCall): Leader {
  const leader = leaderByAccount(exchange, account);
  if (!leader?.isActive) throw refusals.noLeader();
  return leader;
}

/** Finishes the pending review of the application or, if there is none, of a changed profile. */
export function finishReview(leader: Leader, isAccepted: boolean, reason: string) {
  const review = isAccepted ? Review.accepted : Review.refused;
  // Determined before `application` is overwritten, because the message at the end depends on it
  // too.
  const isApplication = leader.application === Review.waiting;
  if (isApplication) {
    leader.application = review;
    if (isAccepted) beginToLead(leader);
  } else if (leader.newProfile) {
    if (isAccepted) leader.profile = leader.newProfile.profile;
    // The outcome is kept next to the proposed profile. After a refusal, `leader.profile` is still
    // the old one.
    leader.newProfile = { ...leader.newProfile, review };
  }
  const what = isApplication
    ? { en: 'Your application as a lead trader', zh: '您的带单员申请' }
    : { en: 'Your new lead trader profile', zh: '您的带单员资料' };
  // `reason` is used for refusals only; an acceptance ignores it.
  addInboxMessage(leader.exchange, leader.account, 'system', {
    en: `<p>${what.en} was ${isAccepted ? 'accepted.' : `refused: ${reason}`}</p>`,
    zh: `<p>${what.zh}${isAccepted ? '已通过审核。' : `未通过审核：${reason}`}</p>`,
  });
}
