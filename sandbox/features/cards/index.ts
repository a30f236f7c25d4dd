import { inLanguage } from '../../http/inLanguage';
import { badParameter } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { signedPhotoUrl, storeIdentityPhoto } from '../identity/photos';
import { makeAutomaticPayments } from './automaticPayments';
import { deleteCard, dismissFailedChange, freezeOrThaw } from './cardChanges';
import { cardBack, cardDetails } from './cardDetails';
import {
  advanceApplications,
  applyWithExistingHolder,
  applyWithNewHolder,
  holderCreationResult,
} from './cardIssuance';
import { cardList } from './cards';
import { type CardType, cardTermsOf, cardTypesOf, MAX_CARDS } from './cardTypes';
import { holderOf, holderResponse, reviewHolders, saveHolder } from './holders';
import { listCountriesAndCities, listOccupations } from './places';
import { paymentRecords, topUpRecords } from './records';
import { cardScenarios } from './scenarios';
import { monthlyStatement, monthSums } from './statements';
import { cancelTopUp, topUpCard } from './topUpRequests';
import { recordVisit } from './visits';

export { chargeByMerchant } from './charge';

const PATH = '/funding/api/rededi/v2';

const cardModel = ({ isPersonal }: CardType) => (isPersonal ? 'B2C' : 'B2B');

const cardTypeResponse = (call: SignedInCall, type: CardType) => ({
  ...cardTermsOf(type),
  cardName: type.name,
  cardBin: type.bin,
  cardNumber: `${type.bin.slice(0, 4)} ${type.bin.slice(4)}** **** ****`,
  supportCurrency: type.currency,
  status: 1,
  supportSceneList: type.merchants,
  cardModel: cardModel(type),
  cardUsageNotice: inLanguage(call, type.notice),
});

/** Handles `POST …/localConfigCardList`. */
function listCardTypes(call: SignedInCall) {
  const types = cardTypesOf(call.exchange);
  const records = types.map((type) => ({ id: type.id, ...cardTypeResponse(call, type) }));
  return { page: 1, size: 20, total: types.length, records };
}

/**
 * Handles `GET …/cardDetail?id=2`: a card type, all data for its application form, and the user's
 * holder.
 */
function cardTypeDetail(call: SignedInCall) {
  const { exchange, account, query } = call;
  const type = cardTypesOf(exchange).find(({ id }) => String(id) === query.id);
  if (!type) throw badParameter('id');
  const holder = holderOf(exchange, account, type);
  return {
    ...cardTypeResponse(call, type),
    ...listCountriesAndCities(call),
    openCardTotalAmount: type.price.toNumber(),
    maxOpenCardCount: MAX_CARDS,
    redediCardDesc: type.merchants.join(','),
    ip: '203.0.113.7',
    ...(holder && { holderCardVo: holderResponse(call, holder) }),
  };
}

async function upload(call: SignedInCall) {
  const fileId = await storeIdentityPhoto(call);
  return { fileId, url: signedPhotoUrl(call, fileId) };
}

/** Payment cards that users top up with USDT. */
export const cards: SandboxFeature = {
  everySecond(exchange) {
    for (const account of exchange.accounts.all()) {
      reviewHolders(exchange, account);
      advanceApplications(exchange, account);
      makeAutomaticPayments(exchange, account);
    }
  },
  scenarios: cardScenarios,
  routes: [
    forSignedIn('POST', `${PATH}/localConfigCardList`, listCardTypes),
    forSignedIn('GET', `${PATH}/cardDetail`, cardTypeDetail),
    forSignedIn('GET', `${PATH}/getOccupations`, listOccupations),
    forSignedIn('POST', `${PATH}/upload`, upload),
    forSignedIn('POST', `${PATH}/saveHolderInfo`, saveHolder),
    forSignedIn('POST', `${PATH}/openCardRecharge`, applyWithExistingHolder),
    forSignedIn('POST', `${PATH}/openCard`, applyWithNewHolder),
    forSignedIn('POST', `${PATH}/createHolderResult`, holderCreationResult),
    forSignedIn('POST', `${PATH}/user/getVisitRecord`, recordVisit),
    forSignedIn('POST', `${PATH}/user/cardList`, cardList),
    forSignedIn('POST', `${PATH}/user/cardDetail`, cardDetails),
    forSignedIn('POST', `${PATH}/user/cardFlipQueryData`, cardBack),
    forSignedIn('POST', `${PATH}/user/freezeThaw`, freezeOrThaw),
    forSignedIn('POST', `${PATH}/user/failStatusRollback`, dismissFailedChange),
    forSignedIn('POST', `${PATH}/user/deleteCard`, deleteCard),
    forSignedIn('POST', `${PATH}/user/cardRecharge`, topUpCard),
    forSignedIn('POST', `${PATH}/user/cancelRecharge`, cancelTopUp),
    forSignedIn('POST', `${PATH}/user/cardRechargeRecordList`, topUpRecords),
    forSignedIn('POST', `${PATH}/user/cardAuthTransaction`, paymentRecords),
    forSignedIn('POST', `${PATH}/user/card/queryMonthCount`, monthSums),
    forSignedIn('POST', `${PATH}/user/card/reconciliationRecord`, monthlyStatement),
  ],
};
