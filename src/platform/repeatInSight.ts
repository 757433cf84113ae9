import { Dimensions, type View } from 'react-native';

/** Repeats `work` while the view isn't scrolled out of the window. Returns a function that ends it. */
export function repeatInSight(view: View, work: () => void, period: number): () => void {
  const timer = setInterval(() => {
    view.measureInWindow((_x, top, _width, height) => {
      if (top < Dimensions.get('window').height && top + height > 0) work();
    });
  }, period);
  return () => clearInterval(timer);
}
