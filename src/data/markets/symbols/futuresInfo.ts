import { list, record, text } from '@/lib/read';
import { readContractRecord } from './ContractRecord';
import type { MarketInfo } from './MarketInfo';
import { contractSymbol } from './MarketSymbol';
import { publishSymbols } from './symbolTables';

const read = record({ marginCoinList: list(text), contractList: list(readContractRecord) });

export const futuresInfo: MarketInfo<ReturnType<typeof read>> = {
  path: '/futures/api/common/public_info_v2',
  read,
  storedKey: 'key_FuturesInfoNotifier_FuturesInfoCache',
  toKeep: (info) => info,
  publish({ contractList, marginCoinList }) {
    if (contractList.length === 0) throw new Error('配置接口失败');
    publishSymbols('future', contractList.map(contractSymbol), marginCoinList);
  },
};
