import type { LucideIcon } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';

/** Way to deposit or withdraw. `title` and `description` are text keys. */
export type MethodOption<Method extends string> = readonly [
  method: Method,
  icon: LucideIcon,
  title: string,
  description: string,
];

interface MethodListProps<Method extends string> {
  methods: readonly MethodOption<Method>[];
  onChoose: (method: Method) => void;
}

/** List of ways to deposit or withdraw, for a sheet. */
export function MethodList<Method extends string>({ methods, onChoose }: MethodListProps<Method>) {
  const t = useText();
  return (
    <div className="space-y-2 pb-4">
      {methods.map(([method, icon, title, description]) => (
        <div key={method} className="overflow-clip rounded-xl bg-fill">
          <ListRow
            leading={
              <span className="grid size-10 shrink-0 place-items-center rounded-xl bg-page text-accent">
                <Icon icon={icon} size={22} />
              </span>
            }
            title={t(title)}
            description={t(description)}
            onClick={() => onChoose(method)}
            className="px-3"
          />
        </div>
      ))}
    </div>
  );
}
