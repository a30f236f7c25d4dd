import type { IdentityRecord } from '@/data/identity';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { requirementsOf } from './requirements';
import { displayOfStatus } from './statusDisplay';

/** Status of the basic identity level, with its permissions and requirements. */
export function IdentityLevelCard({ record }: { readonly record: IdentityRecord }) {
  const t = useText();
  const { icon, colour, text, needsDocuments } = displayOfStatus(record);
  const problem = useUser()?.notPassReason;
  const permission = (status: number | null) =>
    status === null ? '--' : t(status === 0 ? 'mine_forbid' : 'mine_allow');
  const rows = [
    [t('mine_recharge'), permission(record.depositStatus)],
    [t('mine_c2c'), permission(record.c2cStatus)],
    [t('mine_other'), t('mine_someOperationalActivities')],
  ];
  const requirements = requirementsOf(record.requirementsReference).map((step) => t(step));
  return (
    <Card>
      <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <h2 className="font-bold text-16">{t('mine_basicAuthentication')}</h2>
        <span className={`flex items-center gap-1 text-12 ${colour}`}>
          <Icon icon={icon} size={14} />
          {t(text)}
        </span>
      </div>
      {needsDocuments && problem && (
        <p className="wrap-anywhere mt-1 text-12 text-danger">{problem}</p>
      )}
      <dl className="mt-4 space-y-3 text-14">
        {rows.map(([label, value]) => (
          <div key={label} className="flex justify-between gap-4">
            <dt className="text-secondary">{label}</dt>
            <dd className="text-end">{value}</dd>
          </div>
        ))}
        <div className="flex justify-between gap-4 border-t pt-3">
          <dt className="shrink-0 text-secondary">{t('mine_require')}</dt>
          <dd className="text-end">
            {requirements.map((step) => (
              <span key={step} className="block">
                {step}
              </span>
            ))}
          </dd>
        </div>
      </dl>
    </Card>
  );
}
