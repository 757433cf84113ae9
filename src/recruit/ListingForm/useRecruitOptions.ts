/*
 * Merges the wheels' choices from lists bundled with the app, the store and the caller. On first
 * use, options from the caller go into the store; with neither those nor stored ones, the forms of
 * type idea are fetched and the options of recruit_create_form are stored. They then reach the
 * form through the selector.
 */
import { pickerAreas, pickerIndustries, startYears } from '../../shell/commonUtils';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchForms } from '../../store/actions/homeActions';
import { saveRecruitOptions } from '../../store/actions/recruitActions';
import type { RecruitOptions } from '../../store/records/recruit';
import { bodyOf, listOf } from '../../store/request';

const own = { vertical: pickerIndustries, hq_city: pickerAreas, start_year: startYears.map(String) };

/**
 * Returns the choices for the form's wheels. The publish menu hands them over as `given`; otherwise they are
 * loaded.
 */
export function useRecruitOptions(given?: RecruitOptions) {
  const send = useSend();
  const stored = useAppSelector(({ Recruit }) => Recruit.recruitOptions);
  useOnce(async () => {
    if (given) return void send(saveRecruitOptions(given));
    if (stored) return;
    const forms = bodyOf(await send(fetchForms({ type: 'idea' })))?.forms ?? [];
    const form = listOf(forms).find(({ type }) => type === 'recruit_create_form');
    if (form?.options) send(saveRecruitOptions(form.options as RecruitOptions));
  });
  // Later spreads win: a key in given replaces the stored one, which replaces the built-in one.
  return { ...own, ...stored, ...given };
}
