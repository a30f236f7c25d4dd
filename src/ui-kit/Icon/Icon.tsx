import type { LucideIcon } from 'lucide-react';

interface IconProps {
  /** From `lucide-react`, or a custom icon made with its `createLucideIcon`. */
  icon: LucideIcon;
  size?: number;
  className?: string;
  /** Name for screen readers. Omit it if there is a text beside the icon. */
  label?: string;
}

/**
 * `<Icon icon={Star} className="text-accent" />`. The caller imports the icon, so that each screen
 * loads only those that it uses.
 */
export function Icon({ icon: Drawing, size = 20, className = '', label }: IconProps) {
  const name = label ? { role: 'img', 'aria-label': label } : {};
  return <Drawing size={size} strokeWidth={1.75} className={`shrink-0 ${className}`} {...name} />;
}
