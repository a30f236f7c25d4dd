import { checkFuturesAccountOpen } from '../checkFuturesAccountOpen';
import { type MainTab, mainLocation, mainTabs } from '../mainTabs';
import { currentLocation, go, popUntilOrPush, push, pushUnlessCurrent } from '../navigate';
import { ports } from '../ports';
import { activityPageUrl } from './webAddresses';

interface ActionLink {
  /** The whole link, in small letters. */
  readonly text: string;
  /** All after the first "?". */
  readonly tail: string;
  readonly query: URLSearchParams;
}

type Open = (link: ActionLink) => void;

const openMain = (tab: MainTab, { query }: ActionLink) =>
  go(mainLocation(tab), { symbol: query.get('symbol'), side: query.get('side') });

/** A guest signs in first, and goes on from there. */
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

/** A message about an answer of the support names the question. */
function openFeedback({ tail }: ActionLink) {
  if (/^\d+$/.test(tail)) push('/personalFeedbackIssueDetails', { id: tail });
  else push('/personalFeedback');
}

const is = (word: string) => (text: string) => text === word.toLowerCase();
const begins = (word: string) => (text: string) => text.startsWith(word.toLowerCase());

/** Links write "btc_usdt" too. Not found, a pair would give way to another one. */
const symbolIn = (tail: string) => tail.replace('_', '');

/** The first that fits acts: a longer word stands before one that it begins with. */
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

/** Opens the page that one of the app's own action words stands for. */
export function openActionLink(action: string) {
  const text = action.toLowerCase();
  const [, tail = ''] = /\?(.*)$/s.exec(text) ?? [];
  const open = ACTIONS.find(([fits]) => fits(text))?.[1];
  open?.({ text, tail, query: new URLSearchParams(tail) });
}
