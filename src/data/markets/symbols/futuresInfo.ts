import { list, record, text } from '@/lib/read';
import { post } from '@/net/http';
import { readContractRecord } from './ContractRecord';
import type { MarketInfo } from './MarketInfo';
import { contractSymbol } from './MarketSymbol';
import { publishSymbols } from './symbolTables';

const read = record({ marginCoinList: list(text), contractList: list(readContractRecord) });

type FuturesInfo = ReturnType<typeof read>;

export const futuresInfo: MarketInfo<FuturesInfo> = {
  storedKey: 'key_FuturesInfoNotifier_FuturesInfoCache',
  read,
  async fetch() {
    const { data } = await post('/futures/api/common/public_info_v2', { read });
    return data;
  },
  publish({ contractList, marginCoinList }) {
    if (contractList.length === 0) throw new Error('配置接口失败');
    publishSymbols('future', contractList.map(contractSymbol), marginCoinList);
  },
};
