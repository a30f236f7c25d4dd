interface DesignDotsProps {
  readonly designs: readonly { readonly value: string }[];
  readonly value: string;
}

/** Below posters that are swiped through: how many designs there are, and which one is shown. */
export const DesignDots = ({ designs, value: shown }: DesignDotsProps) => (
  <div aria-hidden className="flex h-8 items-center justify-center gap-2">
    {designs.map(({ value }) => (
      <span
        key={value}
        className={`rounded-full ${value === shown ? 'size-2 bg-accent' : 'size-1.25 bg-fill-strong'}`}
      />
    ))}
  </div>
);
