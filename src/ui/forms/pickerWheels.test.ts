/*
 * Checks how picker data becomes columns with valid values, and how a stored value is turned back
 * into a selection.
 */
import { type PickerData, pickerWheels, selectionOf } from './pickerWheels';

const areas: PickerData = [{ 浙江: ['杭州', '宁波'] }, { 江苏: ['苏州', '南京'] }];

// A value missing from its column gives way to the first one: "杭州" isn't among the values of "江苏",
// so "苏州" takes its place.
it.each<[string, PickerData, string[], string[]]>([
  ['one column starts at its first value', ['大专', '本科'], [], ['大专']],
  ['one column keeps a known value', ['大专', '本科'], ['本科'], ['本科']],
  ['the second column follows the first', areas, ['江苏', '杭州'], ['江苏', '苏州']],
  ['an unknown first value starts over', areas, ['上海', '南京'], ['浙江', '杭州']],
])('%s', (_, data, turned, values) => {
  expect(pickerWheels(data, turned).values).toEqual(values);
});

it('finds the value of the first column for one of the second', () => {
  expect(selectionOf(areas, '南京')).toEqual(['江苏', '南京']);
  expect(selectionOf(['大专', '本科'], '本科')).toEqual(['本科']);
  expect(selectionOf(areas, '')).toBeUndefined();
});
