export const StepBar = ({ reached }: { readonly reached: 1 | 2 }) => (
  <div aria-hidden="true" className="mb-3 flex gap-1.5">
    <span className="h-1 flex-1 rounded-full bg-accent" />
    <span className={`h-1 flex-1 rounded-full ${reached === 2 ? 'bg-accent' : 'bg-fill-strong'}`} />
  </div>
);
