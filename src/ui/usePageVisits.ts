import { useEffect } from 'react';
import { UMAnalyticsModule } from '../platform/UMAnalyticsModule';
import type { Navigation } from '../shell/navigation';

/** Reports to the analytics module how long the page is in front. */
export function usePageVisits(navigation: Navigation, name: string): void {
  useEffect(() => {
    const ends = [
      navigation.addListener('focus', () => UMAnalyticsModule.onPageBegin(name)),
      navigation.addListener('blur', () => UMAnalyticsModule.onPageEnd(name)),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [navigation, name]);
}
