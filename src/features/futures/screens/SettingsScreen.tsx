import { useQueryClient } from '@tanstack/react-query';
import {
  type Contract,
  type FuturesUserConfig,
  orderVibration,
  positionModeWord,
  useFuturesConfig,
  useLiveFuturesAccount,
  useOrderUnit,
  useTradedContract,
} from '@/data/futures/account';
import { useLiveFuturesOrders } from '@/data/futures/orders';
import type { EntryUnit } from '@/lib/futures';
import { checkFuturesAccountOpen, push } from '@/navigation';
import { buzzTwice } from '@/platform/haptics';
import { useChoice } from '@/platform/storage';
import { l10nTranslate, useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { changePageConfig } from '@/views/futures';
import { changePositionMode } from '../settings/changePositionMode';
import { chooseUnit } from '../settings/chooseUnit';

const UNIT_WORDS: Readonly<Record<EntryUnit, string>> = {
  coins: 'trade_settingsAmountUnit',
  cost: 'trade_unitCostValue',
  value: 'trade_nominalValue',
};

/** In days. */
const VALIDITIES = [1, 7, 14, 30];

async function chooseValidity(present: number): Promise<number | undefined> {
  const chosen = await chooseOption({
    title: l10nTranslate('trade_selectDate'),
    options: VALIDITIES.map((days) => l10nTranslate('trade_daysCount', { days })),
    selected: VALIDITIES.indexOf(present),
  });
  return chosen === undefined ? undefined : VALIDITIES[chosen];
}

function changeVibration(isOn: boolean) {
  orderVibration.set(isOn);
  if (isOn) buzzTwice();
}

/** How futures are traded, on this device and in this account. */
export function SettingsScreen() {
  const t = useText();
  const client = useQueryClient();
  const contract = useTradedContract();
  const config = useFuturesConfig(contract).data;
  const unit = useOrderUnit();
  const vibrates = useChoice(orderVibration);
  useLiveFuturesAccount();
  useLiveFuturesOrders();
  /** What the exchange keeps is for those who trade: others are led there. */
  const change = (edit: (contract: Contract, config: FuturesUserConfig) => unknown) => () => {
    if (checkFuturesAccountOpen() && contract && config) void edit(contract, config);
  };
  const changeValidity = async (traded: Contract, present: FuturesUserConfig) => {
    const expireTime = await chooseValidity(present.expireTime);
    if (expireTime !== undefined) await changePageConfig(client, traded, { expireTime });
  };
  return (
    <PageFrame bar={<NavigationBar title={t('trade_moreContractSettings')} />}>
      <SettingsList>
        <ListRow
          title={t('trade_settingsOrderConfirm')}
          onClick={() => push('/futures/settings/confirm')}
        />
        <ListRow
          title={t('trade_settingsUnit')}
          value={t(UNIT_WORDS[unit])}
          onClick={contract && (() => chooseUnit(contract, unit))}
        />
        <ListRow
          title={t('trade_settingsMargin')}
          value={config ? t(positionModeWord(config.positionModel)) : '--'}
          onClick={change((traded, { positionModel }) =>
            changePositionMode(client, traded, positionModel),
          )}
        />
        <ListRow
          title={t('trade_planTpSlExp')}
          value={config ? t('trade_daysCount', { days: config.expireTime }) : '--'}
          onClick={change(changeValidity)}
        />
        <ListRow
          title={t('trade_settingsLayout')}
          onClick={() => push('/futures/settings/layout')}
        />
        <SwitchRow
          title={t('trade_orderVibrationFeedback')}
          checked={vibrates}
          onChange={changeVibration}
        />
      </SettingsList>
    </PageFrame>
  );
}
