import type { View } from 'react-native';

/** Repeats `work` while the view isn't scrolled out of the window. Returns a function that ends it. */
export function repeatInSight(view: View, work: () => void, period: number): () => void {
  let timer: ReturnType<typeof setInterval>;
  const observer = new IntersectionObserver((entries) => {
    clearInterval(timer);
    if (entries.at(-1)?.isIntersecting) timer = setInterval(work, period);
  });
  observer.observe(view as unknown as Element);
  return () => {
    observer.disconnect();
    clearInterval(timer);
  };
}
