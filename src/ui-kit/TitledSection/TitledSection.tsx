import type { ReactNode } from 'react';

interface TitledSectionProps {
  title: string;
  /** How many there are, beside the title. */
  count?: number | string | undefined;
  /** At the end of the title's line: paste, scan, see all. */
  actions?: ReactNode;
  children: ReactNode;
  /** For its place. */
  className?: string;
}

/** A titled part of a page or a form. */
export function TitledSection({
  title,
  count,
  actions,
  children,
  className = '',
}: TitledSectionProps) {
  return (
    <section className={className}>
      <div className="mb-1 flex min-h-6 items-center gap-3">
        <h2 className="line-clamp-2 flex-1 font-medium text-14">
          {title}
          {count !== undefined && count !== '' && (
            <span className="ms-1 text-secondary">{count}</span>
          )}
        </h2>
        {actions}
      </div>
      {children}
    </section>
  );
}
