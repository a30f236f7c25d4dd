/*
 * Decides who may become a lead trader, and which profile is on show while a review runs. A first
 * application writes the profile straight to a new record; that of a former trader waits in
 * `newProfile`, so the known profile stays visible. `finishReview` settles the application and the
 * waiting profile in one call and then writes to the user's inbox. Withdrawing drops the waiting
 * profile, so that a later review can't publish it. `changeProfile` uses the same field for active
 * traders and leaves `application` alone.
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
import { findUploadedPhoto, type UploadedPhoto } from '../../support/photos';
import { copiesOf } from '../copies/Copy';
import {
  addApplicant,
  beginToLead,
  type Leader,
  type LeaderProfile,
  LeaderReview,
  leaderByAccount,
  leadersOf,
} from '../leaders/Leader';

/** Minimum total value of a user's accounts to apply as a lead trader, in USDT. */
const MIN_TOTAL_WORTH = '1000';
const MAX_LENGTHS = { nickName: 20, intro: 200 } as const;
const MAX_PROOF_ATTACHMENTS = 5;

/** Attached photos, meant for the reviewers. No response contains them. */
const proofAttachmentsOf = defineAccountState('proofs of a lead trader', () => ({
  photos: [] as UploadedPhoto[],
}));

function checkMayApply({ exchange, account }: SignedInCall) {
  // Users who never applied have no record and pass the first two checks. So does someone who was
  // refused, who may apply again at once.
  const leader = leaderByAccount(exchange, account);
  if (leader?.isActive) throw refusals.leadsAlready();
  if (leader?.application === LeaderReview.waiting) throw refusals.leadApplicationUnderReview();
  if (copiesOf(exchange, account).some(({ isRunning }) => isRunning)) throw refusals.copiesOthers();
  if (!futuresAccountOf(exchange, account).isOpened) throw refusals.futuresNotOpened();
}

/** Doesn't check the balance and the positions: `apply` does. */
export function canApply(call: SignedInCall) {
  try {
    checkMayApply(call);
    return { canApply: true, errorMsg: '' };
  } catch (error) {
    // Only a refusal carries a text meant for the user. Anything else is passed on.
    if (!(error instanceof Refusal)) throw error;
    return { canApply: false, errorMsg: inLanguage(call, error.text) };
  }
}

const totalWorthOf = ({ exchange, account }: SignedInCall) =>
  worthOf(exchange, account, WALLETS).usdt;

export const assetCheck = (call: SignedInCall) => ({
  totalBalanceUsdt: totalWorthOf(call).toString(),
  minBalance: MIN_TOTAL_WORTH,
});

function shortText(body: Record<string, unknown>, name: keyof typeof MAX_LENGTHS): string {
  // A missing field counts as empty text. The caller decides whether that is acceptable: the
  // nickname must have content, the intro needn't.
  const text = (optionalText(body, name) ?? '').trim();
  // Counts code points instead of UTF-16 units, so 20 emojis such as 😀 fit into a nickname
  // although their `length` is 40.
  if ([...text].length > MAX_LENGTHS[name]) throw badParameter(name);
  return text;
}

/**
 * Returns the URL of the avatar. Uploaded photos get a permanent URL; URLs of other sites are
 * rejected.
 */
function avatarField(call: SignedInCall): string {
  const url = optionalText(call.body, 'avatar')?.trim();
  if (!url) return String(profileOf(call.exchange, call.account).avatarUrl ?? '');
  if (isAvatarUrl(call, url)) return url;
  const photo = findUploadedPhoto(call, url);
  if (!photo) throw badParameter('avatar');
  return storeAvatar(call, photo);
}

function readProfile(call: SignedInCall): LeaderProfile {
  const nickName = shortText(call.body, 'nickName');
  if (!nickName) throw badParameter('nickName');
  return { nickName, intro: shortText(call.body, 'intro'), avatar: avatarField(call) };
}

function proofAttachmentsField(call: SignedInCall): UploadedPhoto[] {
  // `null` doesn't trigger the default and is rejected, like any other value that isn't a list.
  const { proofAttachments = [] } = call.body;
  if (!Array.isArray(proofAttachments) || proofAttachments.length > MAX_PROOF_ATTACHMENTS) {
    throw badParameter('proofAttachments');
  }
  return proofAttachments.map((url) => {
    const photo = findUploadedPhoto(call, url);
    if (!photo) throw badParameter('proofAttachments');
    return photo;
  });
}

export function apply(call: SignedInCall) {
  const { exchange, account } = call;
  // Checked again even if the client has asked `canApply` before, as a copy may have been started
  // in the meantime.
  checkMayApply(call);
  const futuresAccount = futuresAccountOf(exchange, account);
  if (totalWorthOf(call).lt(MIN_TOTAL_WORTH)) throw refusals.tooLittleToLead(MIN_TOTAL_WORTH);
  // Looks at settings as well as positions: a contract without any position still counts if its
  // setting would separate the next ones.
  const contractsWithSeparatePositions = exchange.markets
    .all('futures')
    .filter(
      (contract) =>
        futuresAccount.settingsOf(contract).isSeparate ||
        futuresAccount.positions.some(
          (position) => position.contract === contract && position.isSeparate,
        ),
    );
  if (contractsWithSeparatePositions.length > 0) {
    throw refusals.mergePositionsFirst(contractsWithSeparatePositions.map(({ symbol }) => symbol));
  }
  // Reading comes before the first change to the record, so that an invalid field leaves the
  // previous state of the application untouched.
  const [profile, photos] = [readProfile(call), proofAttachmentsField(call)];
  // `since` of the record separates two cases below. A trader known as Second who stopped and
  // applies as Calmer is still shown as Second until the application is accepted.
  const leader = leaderByAccount(exchange, account) ?? addApplicant(exchange, account);
  proofAttachmentsOf(exchange, account).photos = photos;
  leader.application = LeaderReview.waiting;
  // Other users still see the profile of a former lead trader: it changes only after the review.
  if (leader.since === null) leader.profile = profile;
  else leader.newProfile = { profile, review: LeaderReview.waiting };
  return true;
}

/** Withdraws an application that is under review or was refused. */
export function withdrawApplication({ exchange, account }: SignedInCall) {
  const leader = leaderByAccount(exchange, account);
  if (!leader || leader.application === LeaderReview.accepted) throw refusals.notLeadTrader();
  // If the profile of a former trader stayed here as waiting, `finishReview` could still publish
  // it after the withdrawal.
  leader.newProfile = null;
  // Someone who has never led loses the record. A former trader returns to `accepted`, which here
  // means that no application is open; it doesn't make the trader active again.
  if (leader.since === null) leadersOf(exchange).delete(account.uid);
  else leader.application = LeaderReview.accepted;
  return true;
}

export function changeProfile(call: SignedInCall) {
  const leader = activeLeader(call);
  // Without this, a second change would replace the profile that is being reviewed.
  if (leader.newProfile?.review === LeaderReview.waiting)
    throw refusals.leadApplicationUnderReview();
  textField(call.body, 'nickName');
  leader.newProfile = { profile: readProfile(call), review: LeaderReview.waiting };
  return true;
}

export function activeLeader({ exchange, account }: SignedInCall): Leader {
  const leader = leaderByAccount(exchange, account);
  if (!leader?.isActive) throw refusals.notLeadTrader();
  return leader;
}

/** Finishes the pending review of the application or, if there is none, of a changed profile. */
export function finishReview(leader: Leader, isAccepted: boolean, reason: string) {
  const review = isAccepted ? LeaderReview.accepted : LeaderReview.refused;
  // Must be read before the next lines change `application`, as the choice of the message relies
  // on it.
  const isApplication = leader.application === LeaderReview.waiting;
  if (isApplication) {
    leader.application = review;
    if (isAccepted) beginToLead(leader);
  }
  // Not an alternative to the branch above: when a former trader applies again, both the
  // application and the new profile are waiting, and they share one result. A first applicant has
  // no `newProfile`, so this is skipped.
  if (leader.newProfile) {
    if (isAccepted) leader.profile = leader.newProfile.profile;
    leader.newProfile = { ...leader.newProfile, review };
  }
  // If both were settled, the user gets a single message, the one about the application.
  const subject = isApplication
    ? { en: 'Your application as a lead trader', zh: '您的带单员申请' }
    : { en: 'Your new lead trader profile', zh: '您的带单员资料' };
  addInboxMessage(leader.exchange, leader.account, 'system', {
    en: `<p>${subject.en} was ${isAccepted ? 'accepted.' : `refused: ${reason}`}</p>`,
    zh: `<p>${subject.zh}${isAccepted ? '已通过审核。' : `未通过审核：${reason}`}</p>`,
  });
}
