import { inLanguage } from '../../http/inLanguage';
import { badParameter } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { keepPhoto, photoAddress } from '../identity/photos';
import { cardList } from './cards';
import { type CardType, cardTypesOf, MOST_CARDS, termsOf } from './cardTypes';
import { deleteCard, freezeOrThaw, giveUpChange } from './changes';
import { cardBack, cardSecrets } from './details';
import { followHabits } from './habits';
import { holderAnswer, holderOf, reviewHolders, saveHolder } from './holders';
import { creationResult, makeCards, openForHolder, openWithHolder } from './openings';
import { occupationsFor, placesFor } from './places';
import { paymentRecords, topUpRecords } from './records';
import { cardScenarios } from './scenarios';
import { largestOfMonth, monthSums } from './statements';
import { takeBackTopUp, topUpCard } from './toppingUp';
import { visit } from './visits';

export { chargeByMerchant } from './charge';

const PATH = '/funding/api/rededi/v2';

const model = ({ isPersonal }: CardType) => (isPersonal ? 'B2C' : 'B2B');

const aboutType = (call: SignedInCall, type: CardType) => ({
  ...termsOf(type),
  cardName: type.name,
  cardBin: type.bin,
  cardNumber: `${type.bin.slice(0, 4)} ${type.bin.slice(4)}** **** ****`,
  supportCurrency: type.currency,
  status: 1,
  supportSceneList: type.scenes,
  cardModel: model(type),
  cardUsageNotice: inLanguage(call, type.notice),
});

/** `POST …/localConfigCardList` */
function shop(call: SignedInCall) {
  const types = cardTypesOf(call.exchange);
  const records = types.map((type) => ({ id: type.id, ...aboutType(call, type) }));
  return { page: 1, size: 20, total: types.length, records };
}

/** `GET …/cardDetail?id=2`: one type with all that its form needs, and the user's own holder. */
function detail(call: SignedInCall) {
  const { exchange, account, query } = call;
  const type = cardTypesOf(exchange).find(({ id }) => String(id) === query.id);
  if (!type) throw badParameter('id');
  const holder = holderOf(exchange, account, type);
  return {
    ...aboutType(call, type),
    ...placesFor(call),
    openCardTotalAmount: type.price.toNumber(),
    maxOpenCardCount: MOST_CARDS,
    redediCardDesc: type.scenes.join(','),
    ip: '203.0.113.7',
    ...(holder && { holderCardVo: holderAnswer(call, holder) }),
  };
}

async function upload(call: SignedInCall) {
  const fileId = await keepPhoto(call);
  return { fileId, url: photoAddress(call, fileId) };
}

/** Cards that pay with what their users have in USDT. */
export const cards: SandboxFeature = {
  everySecond(exchange) {
    for (const account of exchange.accounts.all()) {
      reviewHolders(exchange, account);
      makeCards(exchange, account);
      followHabits(exchange, account);
    }
  },
  scenarios: cardScenarios,
  routes: [
    forSignedIn('POST', `${PATH}/localConfigCardList`, shop),
    forSignedIn('GET', `${PATH}/cardDetail`, detail),
    forSignedIn('GET', `${PATH}/getOccupations`, occupationsFor),
    forSignedIn('POST', `${PATH}/upload`, upload),
    forSignedIn('POST', `${PATH}/saveHolderInfo`, saveHolder),
    forSignedIn('POST', `${PATH}/openCardRecharge`, openForHolder),
    forSignedIn('POST', `${PATH}/openCard`, openWithHolder),
    forSignedIn('POST', `${PATH}/createHolderResult`, creationResult),
    forSignedIn('POST', `${PATH}/user/getVisitRecord`, visit),
    forSignedIn('POST', `${PATH}/user/cardList`, cardList),
    forSignedIn('POST', `${PATH}/user/cardDetail`, cardSecrets),
    forSignedIn('POST', `${PATH}/user/cardFlipQueryData`, cardBack),
    forSignedIn('POST', `${PATH}/user/freezeThaw`, freezeOrThaw),
    forSignedIn('POST', `${PATH}/user/failStatusRollback`, giveUpChange),
    forSignedIn('POST', `${PATH}/user/deleteCard`, deleteCard),
    forSignedIn('POST', `${PATH}/user/cardRecharge`, topUpCard),
    forSignedIn('POST', `${PATH}/user/cancelRecharge`, takeBackTopUp),
    forSignedIn('POST', `${PATH}/user/cardRechargeRecordList`, topUpRecords),
    forSignedIn('POST', `${PATH}/user/cardAuthTransaction`, paymentRecords),
    forSignedIn('POST', `${PATH}/user/card/queryMonthCount`, monthSums),
    forSignedIn('POST', `${PATH}/user/card/reconciliationRecord`, largestOfMonth),
  ],
};
