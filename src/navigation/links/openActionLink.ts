import { checkFuturesAccountOpen } from '../checkFuturesAccountOpen';
import { type MainTab, mainLocation, mainTabs } from '../mainTabs';
import { currentLocation, go, popUntilOrPush, push, pushUnlessCurrent } from '../navigate';
import { ports } from '../ports';
import { activityPageUrl } from './webAddresses';

interface ActionLink {
  /** Whole link, in lower case. */
  readonly text: string;
  /** Everything after the first `?`. */
  readonly tail: string;
  readonly query: URLSearchParams;
}

type Open = (link: ActionLink) => void;

const openMain = (tab: MainTab, { query }: ActionLink) =>
  go(mainLocation(tab), { symbol: query.get('symbol'), side: query.get('side') });

/** Calls `open` once the user is signed in. Shows the sign-in page first if necessary. */
async function withSignIn(open: () => void) {
  if (!ports().isSignedIn() && currentLocation() !== '/login') await push('/login');
  if (ports().isSignedIn()) open();
}

function asGuest(location: '/login' | '/authRegisterScreen') {
  if (!ports().isSignedIn()) pushUnlessCurrent(location);
}

function openMainTab(link: ActionLink) {
  const wanted = link.text.slice('main/'.length);
  const tabs = Object.keys(mainTabs) as MainTab[];
  const tab = tabs.find((name) => wanted.startsWith(name)) ?? 'home';
  if (tab === 'asset') withSignIn(() => openMain(tab, link));
  else openMain(tab, link);
}

function openEarnAssets(link: ActionLink) {
  openMain('asset', link);
  ports().selectAssetsTab('earn');
}

const openCopyTrading = () =>
  withSignIn(() => {
    if (checkFuturesAccountOpen()) push('/futuresCopyTradingMainScreen');
  });

/** Notifications about a reply from customer support contain the ID of the user's question. */
function openFeedback({ tail }: ActionLink) {
  if (/^\d+$/.test(tail)) push('/personalFeedbackIssueDetails', { id: tail });
  else push('/personalFeedback');
}

const is = (word: string) => (text: string) => text === word.toLowerCase();
const begins = (word: string) => (text: string) => text.startsWith(word.toLowerCase());

/**
 * Some links contain "btc_usdt". With the underscore, the pair isn't found, and another one is
 * displayed.
 */
const symbolIn = (tail: string) => tail.replace('_', '');

/** The first match counts, so `earnHome` has to precede `earn`. */
const ACTIONS: readonly (readonly [(text: string) => boolean, Open])[] = [
  [begins('main/'), openMainTab],
  [begins('coinmap_market'), (link) => openMain('market', link)],
  [
    begins('coinmap_trading'),
    ({ tail }) => go(mainLocation('spot'), { symbol: symbolIn(tail), side: 'BUY' }),
  ],
  [begins('future_trading'), ({ tail }) => go(mainLocation('futures'), { symbol: symbolIn(tail) })],
  [begins('coin_account'), (link) => withSignIn(() => openMain('asset', link))],
  [is('invite'), () => push('/inviteHome')],
  [begins('personal_invitation'), () => push('/inviteHome')],
  [is('coupon'), () => push('/userCarCenter')],
  [begins('reward_center'), () => push('/userCarCenter')],
  [is('kyc'), () => push('/kycHome')],
  [begins('real_name'), () => push('/kycHome')],
  [begins('safe_set'), () => push('/securityHome')],
  [begins('activityCenter'), () => push('/goWebView', { url: activityPageUrl('activityCenter') })],
  [begins('welfareCenter'), () => push('/goWebView', { url: activityPageUrl('benefits') })],
  [begins('vipCenter'), () => popUntilOrPush('/userMyVipLevelScreen')],
  [(text) => /^\/?myfeerates(\?|$)/.test(text), () => popUntilOrPush('/myFeeRatesScreen')],
  [begins('coinmap_details'), ({ tail }) => push('/coinKline/spot', { symbol: symbolIn(tail) })],
  [begins('future_details'), ({ tail }) => push('/coinKline/future', { symbol: symbolIn(tail) })],
  [begins('recharge'), ({ tail }) => push('/depositHome', { coin: tail.toUpperCase() })],
  [begins('withdraw'), ({ tail }) => push('/dwWithdrawScreen', { coin: tail.toUpperCase() })],
  [
    begins('account_transfer'),
    ({ tail }) =>
      push('/dwTransferScreen', {
        fromAccount: 'spot',
        toAccount: 'futures',
        coin: tail.toUpperCase(),
      }),
  ],
  [is('login'), () => asGuest('/login')],
  [is('register'), () => asGuest('/authRegisterScreen')],
  [begins('feedback'), openFeedback],
  [begins('personal_information'), () => push('/personal')],
  [begins('futuresCopyTrading'), openCopyTrading],
  [begins('zizav'), () => withSignIn(() => push('/zIzavScreen'))],
  [begins('creditCardBuyCrypto'), () => push('/buyCryptoScreen')],
  [begins('earnHome'), () => push('/earnHomeScreen')],
  [begins('earnCalculator'), () => push('/earnHomeScreen')],
  [begins('earn'), (link) => withSignIn(() => openEarnAssets(link))],
  [begins('redpack_center'), () => push('/redpackScreen')],
];

/**
 * Opens the page that belongs to an action word, such as `recharge?usdt`. Ignores unknown words.
 */
export function openActionLink(action: string) {
  const text = action.toLowerCase();
  const [, tail = ''] = /\?(.*)$/s.exec(text) ?? [];
  const open = ACTIONS.find(([fits]) => fits(text))?.[1];
  open?.({ text, tail, query: new URLSearchParams(tail) });
}
