import type { LeaderProfile } from '@/data/copying/leaders';
import { leadSettingKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { stillOfferedPairs } from '@/lib/copying';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { useUsdtContracts } from '../../leaders/useLeaderSymbols';
import { chooseLeadSymbols } from './chooseLeadSymbols';
import { editMinCopyAmount } from './editMinCopyAmount';
import { showCopyMode } from './showCopyMode';
import type { ChangeSettings } from './useLeadSettings';

interface CopySettingRowsProps {
  readonly profile: LeaderProfile;
  readonly change: ChangeSettings;
}

/** Settings for what others can copy, and with which minimum amount. */
export function CopySettingRows({ profile, change }: CopySettingRowsProps) {
  const t = useText();
  const { orderPairs, minSmartFollowAmount } = profile;
  const symbols = useUsdtContracts();
  const leadSymbols = symbols && stillOfferedPairs(orderPairs, symbols);

  async function switchLeading(isOn: boolean) {
    const isSure =
      isOn ||
      (await confirm({
        title: t('trade_futuresLead'),
        message: t('trade_closeViewFuturesLeadTips'),
        cancelText: t('common_cancel'),
        confirmText: t('common_confirm'),
      }));
    if (isSure) await change({ enableContractOrder: isOn });
  }

  async function chooseSymbols(all: readonly string[]) {
    const selected = await chooseLeadSymbols({
      symbols: all,
      selected: stillOfferedPairs(orderPairs, all),
      addsNewContracts: profile.autoFollowNewPairs,
      onAddsNewContractsChange: (autoFollowNewPairs) => change({ autoFollowNewPairs }),
    });
    if (selected) await change(selected);
  }

  return (
    <>
      <SwitchRow
        title={t('trade_futuresLead')}
        description={t('trade_closeViewFuturesLeadTips')}
        checked={profile.enableContractOrder}
        onChange={switchLeading}
        disabled={useIsSending(leadSettingKey('enableContractOrder'))}
      />
      <ListRow
        title={t('trade_leadSymbol')}
        description={t('trade_uCanChooseLeadSymbol')}
        value={`${leadSymbols?.length ?? '--'}/${symbols?.length ?? '--'}`}
        onClick={() => symbols && chooseSymbols(symbols)}
        disabled={!symbols}
      />
      <ListRow
        title={t('trade_copyMode')}
        description={t('trade_setUserCopyMode')}
        value={t('trade_smartCopy')}
        onClick={showCopyMode}
      />
      <ListRow
        title={t('trade_smartCopyMinAmount')}
        description={t('trade_setUserSmartCopyMinAmount')}
        value={
          minSmartFollowAmount
            ? `${formatDecimal(minSmartFollowAmount, 2, { trimZeros: true })} USDT`
            : t('trade_goSettings')
        }
        onClick={() =>
          editMinCopyAmount({
            amount: minSmartFollowAmount ?? '',
            onConfirm: (amount) => change({ minSmartFollowAmount: amount }),
          })
        }
      />
    </>
  );
}
