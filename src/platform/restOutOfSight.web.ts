/**
 * Pauses the element's animation while it is covered or scrolled out of sight. Returns a function that ends
 * this.
 */
export function restOutOfSight(view: object | null): () => void {
  const element = view as HTMLElement;
  const observer = new IntersectionObserver((entries) => {
    element.style.animationPlayState = entries.at(-1)?.isIntersecting ? 'running' : 'paused';
  });
  observer.observe(element);
  return () => observer.disconnect();
}
