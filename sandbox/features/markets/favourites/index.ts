import { badParameter, integerField, textField } from '../../../http/readBody';
import { forSignedIn, type Route, type SignedInCall } from '../../../http/route';
import type { Instrument, MarketKind } from '../../../markets/Instrument';
import type { SandboxFeature } from '../../Feature';
import { defineAccountState } from '../../state';
import { contractId } from '../futuresInfo';

const COLOURS = ['#FFCC00', '#FF7B01', '#B43AFE', '#73D107', '#00A8FF'];
const NAMES = ['Yellow', 'Orange', 'Purple', 'Green', 'Blue'];
const MAX_SYMBOLS = 200;
const MAX_NAME_LENGTH = 20;

/** Values of `operationType`. */
const SET_GROUP = '1';
const REMOVE = '2';
const ADD_OR_REORDER = '3';

interface Favourites {
  /** Colour group of each symbol, in the user's order. */
  lists: Record<MarketKind, Map<string, number>>;
  groupNames: Record<MarketKind, string[]>;
}

/** Favourites of an account. Tests change them directly to simulate another device of the user. */
export const favouritesOf = defineAccountState(
  'favourites',
  (): Favourites => ({
    lists: { spot: new Map(), futures: new Map() },
    groupNames: { spot: [...NAMES], futures: [...NAMES] },
  }),
);

function readGroup(value: unknown): number {
  const group = Number(value);
  if (!Number.isInteger(group) || group < 1 || group > COLOURS.length) {
    throw badParameter('colorType');
  }
  return group;
}

function pairNamed({ exchange }: SignedInCall, symbol: string): Instrument {
  const pair = exchange.markets.find('spot', symbol);
  if (!pair) throw badParameter('symbol');
  return pair;
}

/** Reads a list of pairs, which are written with a slash here: "BTC/USDT,ETH/USDT". */
function readPairs(call: SignedInCall): string[] {
  const symbols = call.body.symbols === '' ? [] : textField(call.body, 'symbols').split(',');
  if (symbols.length > MAX_SYMBOLS || symbols.some((symbol) => !symbol.includes('/'))) {
    throw badParameter('symbols');
  }
  return symbols.map((symbol) => pairNamed(call, symbol).symbol);
}

function readOperation({ body }: SignedInCall, ...allowed: string[]): string {
  const type = textField(body, 'operationType');
  if (!allowed.includes(type)) throw badParameter('operationType');
  return type;
}

const listSpot = ({ exchange, account }: SignedInCall) => ({
  symbols: [...favouritesOf(exchange, account).lists.spot].map(([symbol, group], index) => ({
    id: index + 1,
    symbol,
    colorType: String(group),
    cssValue: COLOURS[group - 1],
  })),
});

function setGroup(call: SignedInCall) {
  readOperation(call, SET_GROUP);
  const { symbol } = pairNamed(call, textField(call.body, 'symbol'));
  favouritesOf(call.exchange, call.account).lists.spot.set(symbol, readGroup(call.body.colorType));
  return true;
}

function addOrRemove(call: SignedInCall) {
  const list = favouritesOf(call.exchange, call.account).lists.spot;
  const isRemoval = readOperation(call, REMOVE, ADD_OR_REORDER) === REMOVE;
  for (const symbol of readPairs(call)) {
    if (isRemoval) list.delete(symbol);
    else if (!list.has(symbol)) list.set(symbol, readGroup(call.body.colorType));
  }
  return true;
}

function reorder(call: SignedInCall) {
  readOperation(call, ADD_OR_REORDER);
  const { lists } = favouritesOf(call.exchange, call.account);
  lists.spot = new Map(readPairs(call).map((symbol) => [symbol, lists.spot.get(symbol) ?? 1]));
  return true;
}

/** Returns the IDs of the contracts with their colour groups: "12=1,7=3". */
function listFutures({ account, exchange }: SignedInCall) {
  const { futures } = favouritesOf(exchange, account).lists;
  return [...futures]
    .map(([symbol, group]) => {
      const contract = exchange.markets.find('futures', symbol);
      return contract ? `${contractId(contract)}=${group}` : '';
    })
    .filter(Boolean)
    .join(',');
}

function setFutures({ account, exchange, body }: SignedInCall) {
  const { contractOptionalList: text } = body;
  if (typeof text !== 'string') throw badParameter('contractOptionalList');
  const symbolsById = new Map(
    exchange.markets.all('futures').map((contract) => [contractId(contract), contract.symbol]),
  );
  const entries = (text ? text.split(',') : []).map((item) => {
    const [id, group] = item.split('=');
    const symbol = symbolsById.get(Number(id));
    if (!symbol) throw badParameter('contractOptionalList');
    return [symbol, readGroup(group)] as const;
  });
  favouritesOf(exchange, account).lists.futures = new Map(entries);
  return true;
}

const listGroups =
  (market: MarketKind) =>
  ({ exchange, account }: SignedInCall) => ({
    list: COLOURS.map((cssValue, index) => ({
      id: index + 1,
      colorType: String(index + 1),
      customName: favouritesOf(exchange, account).groupNames[market][index],
      cssValue,
    })),
  });

const renameGroup =
  (market: MarketKind) =>
  ({ exchange, account, body }: SignedInCall) => {
    const group = readGroup(body.colorType);
    const name = textField(body, 'customName');
    if (name.length > MAX_NAME_LENGTH) throw badParameter('customName');
    // The client sends null if it hasn't loaded the groups yet.
    if (body.id !== null && integerField(body, 'id') !== group) throw badParameter('id');
    favouritesOf(exchange, account).groupNames[market][group - 1] = name;
    return true;
  };

const routes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/optional/list_symbolV2', listSpot),
  forSignedIn('POST', '/spot/api/optional/update_symbolV2', setGroup),
  forSignedIn('POST', '/spot/api/optional/update_symbol', addOrRemove),
  forSignedIn('POST', '/spot/api/optional/reset_optional_symbol', reorder),
  forSignedIn('POST', '/spot/api/optional/list_colorType', listGroups('spot')),
  forSignedIn('POST', '/spot/api/optional/update_colorType', renameGroup('spot')),
  forSignedIn('POST', '/futures/api/contract_optional_list_V2', listFutures),
  forSignedIn('POST', '/futures/api/contract_optional_set_V2', setFutures),
  forSignedIn('POST', '/futures/api/list_colorType', listGroups('futures')),
  forSignedIn('POST', '/futures/api/update_colorType', renameGroup('futures')),
];

export const favourites: SandboxFeature = { routes };
