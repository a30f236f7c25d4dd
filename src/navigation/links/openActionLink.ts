import { checkFuturesAccountOpen } from '../checkFuturesAccountOpen';
import { type MainTab, mainLocation, mainTabs } from '../mainTabs';
import { currentLocation, go, popUntilOrPush, push, pushUnlessCurrent } from '../navigate';
import { ports } from '../ports';
import { activityPageUrl } from './siteUrls';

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

function openIfSignedOut(location: '/login' | '/authRegisterScreen') {
  if (!ports().isSignedIn()) pushUnlessCurrent(location);
}

function openMainTab(link: ActionLink) {
  const tabName = link.text.slice('main/'.length);
  const tabs = Object.keys(mainTabs) as MainTab[];
  const tab = tabs.find((name) => tabName.startsWith(name)) ?? 'home';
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

const equals = (word: string) => (text: string) => text === word.toLowerCase();
const startsWith = (word: string) => (text: string) => text.startsWith(word.toLowerCase());

/**
 * Some links contain "btc_usdt". With the underscore, the pair isn't found, and another one is
 * displayed.
 */
const symbolIn = (tail: string) => tail.replace('_', '');

/** The first match counts, so `earnHome` has to precede `earn`. */
const ACTIONS: readonly (readonly [(text: string) => boolean, Open])[] = [
  [startsWith('main/'), openMainTab],
  [startsWith('coinmap_market'), (link) => openMain('market', link)],
  [
    startsWith('coinmap_trading'),
    ({ tail }) => go(mainLocation('spot'), { symbol: symbolIn(tail), side: 'BUY' }),
  ],
  [
    startsWith('future_trading'),
    ({ tail }) => go(mainLocation('futures'), { symbol: symbolIn(tail) }),
  ],
  [startsWith('coin_account'), (link) => withSignIn(() => openMain('asset', link))],
  [equals('invite'), () => push('/inviteHome')],
  [startsWith('personal_invitation'), () => push('/inviteHome')],
  [equals('coupon'), () => push('/userCarCenter')],
  [startsWith('reward_center'), () => push('/userCarCenter')],
  [equals('kyc'), () => push('/kycHome')],
  [startsWith('real_name'), () => push('/kycHome')],
  [startsWith('safe_set'), () => push('/securityHome')],
  [
    startsWith('activityCenter'),
    () => push('/goWebView', { url: activityPageUrl('activityCenter') }),
  ],
  [startsWith('welfareCenter'), () => push('/goWebView', { url: activityPageUrl('benefits') })],
  [startsWith('vipCenter'), () => popUntilOrPush('/userMyVipLevelScreen')],
  [(text) => /^\/?myfeerates(\?|$)/.test(text), () => popUntilOrPush('/myFeeRatesScreen')],
  [
    startsWith('coinmap_details'),
    ({ tail }) => push('/coinKline/spot', { symbol: symbolIn(tail) }),
  ],
  [
    startsWith('future_details'),
    ({ tail }) => push('/coinKline/future', { symbol: symbolIn(tail) }),
  ],
  [startsWith('recharge'), ({ tail }) => push('/depositHome', { coin: tail.toUpperCase() })],
  [startsWith('withdraw'), ({ tail }) => push('/dwWithdrawScreen', { coin: tail.toUpperCase() })],
  [
    startsWith('account_transfer'),
    ({ tail }) =>
      push('/dwTransferScreen', {
        fromAccount: 'spot',
        toAccount: 'futures',
        coin: tail.toUpperCase(),
      }),
  ],
  [equals('login'), () => openIfSignedOut('/login')],
  [equals('register'), () => openIfSignedOut('/authRegisterScreen')],
  [startsWith('feedback'), openFeedback],
  [startsWith('personal_information'), () => push('/personal')],
  [startsWith('futuresCopyTrading'), openCopyTrading],
  [startsWith('zizav'), () => withSignIn(() => push('/zIzavScreen'))],
  [startsWith('creditCardBuyCrypto'), () => push('/buyCryptoScreen')],
  [startsWith('earnHome'), () => push('/earnHomeScreen')],
  [startsWith('earnCalculator'), () => push('/earnHomeScreen')],
  [startsWith('earn'), (link) => withSignIn(() => openEarnAssets(link))],
  [startsWith('redpack_center'), () => push('/redpackScreen')],
];

/**
 * Opens the page that belongs to an action word, such as `recharge?usdt`. Ignores unknown words.
 */
export function openActionLink(action: string) {
  const text = action.toLowerCase();
  const [, tail = ''] = /\?(.*)$/s.exec(text) ?? [];
  const open = ACTIONS.find(([matches]) => matches(text))?.[1];
  open?.({ text, tail, query: new URLSearchParams(tail) });
}
