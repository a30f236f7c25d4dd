import { inLanguage } from '../../../http/inLanguage';
import { badParameter, optionalText, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import { Refusal, type SignedInCall } from '../../../http/route';
import { WALLETS } from '../../../ledger/Ledger';
import { worthOf } from '../../assets/accounts/worth';
import { deskOf } from '../../futures/Desk';
import { writeTo } from '../../messages/messages';
import { isFace, keepFace } from '../../profile/faces';
import { profileOf } from '../../session';
import { accountState } from '../../state';
import { type SentPhoto, uploadedPhoto } from '../../support/photos';
import { copiesOf } from '../copies/Copy';
import {
  addLeader,
  beginToLead,
  type Leader,
  leadersOf,
  ownLeader,
  type Profile,
  Review,
} from '../leaders/Leader';

/** What all accounts together have to be worth, in USDT. */
const LEAST_WORTH = '1000';
const LONGEST = { nickName: 20, intro: 200 } as const;
const MOST_PROOFS = 5;

/** For the reviewers alone. */
const proofsOf = accountState('proofs of a lead trader', () => ({ photos: [] as SentPhoto[] }));

function checkRole({ exchange, account }: SignedInCall) {
  const own = ownLeader(exchange, account);
  if (own?.isActive) throw refusals.leadsAlready();
  if (own?.application === Review.waiting) throw refusals.leadReviewRuns();
  if (copiesOf(exchange, account).some(({ isRunning }) => isRunning)) throw refusals.copiesOthers();
  if (!deskOf(exchange, account).isOpened) throw refusals.futuresNotOpened();
}

/** Money and positions are looked at when the application is sent. */
export function canApply(call: SignedInCall) {
  try {
    checkRole(call);
    return { canApply: true, errorMsg: '' };
  } catch (error) {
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
  if ([...text].length > LONGEST[name]) throw badParameter(name);
  return text;
}

/** Uploads get an address that lasts; pictures from elsewhere aren't shown to anybody. */
function avatarField(call: SignedInCall): string {
  const address = optionalText(call.body, 'avatar')?.trim();
  if (!address) return String(profileOf(call.exchange, call.account).avatarUrl ?? '');
  if (isFace(call, address)) return address;
  const photo = uploadedPhoto(call, address);
  if (!photo) throw badParameter('avatar');
  return keepFace(call, photo);
}

function readProfile(call: SignedInCall): Profile {
  const nickName = shortText(call.body, 'nickName');
  if (!nickName) throw badParameter('nickName');
  return { nickName, intro: shortText(call.body, 'intro'), avatar: avatarField(call) };
}

function proofsField(call: SignedInCall): SentPhoto[] {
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
  const desk = deskOf(exchange, account);
  if (worthInAll(call).lt(LEAST_WORTH)) throw refusals.tooLittleToLead(LEAST_WORTH);
  const separate = exchange.markets
    .all('futures')
    .filter(
      (contract) =>
        desk.settingsOf(contract).isSeparate ||
        desk.positions.some((one) => one.contract === contract && one.isSeparate),
    );
  if (separate.length > 0) {
    throw refusals.mergePositionsFirst(separate.map(({ symbol }) => symbol));
  }
  const [profile, photos] = [readProfile(call), proofsField(call)];
  const leader = ownLeader(exchange, account) ?? addLeader(exchange, account);
  proofsOf(exchange, account).photos = photos;
  leader.application = Review.waiting;
  leader.newProfile = null;
  leader.profile = profile;
  return true;
}

/** Of an application that waits, or was refused. */
export function giveUpApplication({ exchange, account }: SignedInCall) {
  const leader = ownLeader(exchange, account);
  if (!leader || leader.application === Review.accepted) throw refusals.noLeader();
  if (leader.since === null) leadersOf(exchange).delete(account.uid);
  else leader.application = Review.accepted;
  return true;
}

export function changeProfile(call: SignedInCall) {
  const leader = activeLeader(call);
  if (leader.newProfile?.review === Review.waiting) throw refusals.leadReviewRuns();
  textField(call.body, 'nickName');
  leader.newProfile = { profile: readProfile(call), review: Review.waiting };
  return true;
}

export function activeLeader({ exchange, account }: SignedInCall): Leader {
  const leader = ownLeader(exchange, account);
  if (!leader?.isActive) throw refusals.noLeader();
  return leader;
}

/** Ends what is under review: the application, or else a changed profile. */
export function decide(leader: Leader, isAccepted: boolean, reason: string) {
  const review = isAccepted ? Review.accepted : Review.refused;
  const isApplication = leader.application === Review.waiting;
  if (isApplication) {
    leader.application = review;
    if (isAccepted) beginToLead(leader);
  } else if (leader.newProfile) {
    if (isAccepted) leader.profile = leader.newProfile.profile;
    leader.newProfile = { ...leader.newProfile, review };
  }
  const what = isApplication
    ? { en: 'Your application as a lead trader', zh: '您的带单员申请' }
    : { en: 'Your new lead trader profile', zh: '您的带单员资料' };
  writeTo(leader.exchange, leader.account, 'system', {
    en: `<p>${what.en} was ${isAccepted ? 'accepted.' : `refused: ${reason}`}</p>`,
    zh: `<p>${what.zh}${isAccepted ? '已通过审核。' : `未通过审核：${reason}`}</p>`,
  });
}
