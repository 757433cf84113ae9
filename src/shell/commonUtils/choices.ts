import { industries } from '../../store/industries';
import { provinces } from '../../store/regions';

const regions = provinces.map(({ name, city }) => ({ name, cities: city.map((entry) => entry.name) }));

/** For filters: each province with its cities, the whole province first. */
export const areas = regions.map(({ name, cities }) => ({
  key: name,
  values: cities.length > 1 ? [`${name}全省`, ...cities] : cities,
}));

/** For wheels of two columns: one record per entry, from its name to what belongs to it. */
export type PickerEntry = Record<string, string[]>;

export const pickerAreas: PickerEntry[] = regions.map(({ name, cities }) => ({ [name]: cities }));

/** The same without the entry for several regions. */
export const pickerAreasExact = pickerAreas.filter((entry) => !('多地域' in entry));

export const pickerIndustries: PickerEntry[] = industries.map(({ key, values }) => ({ [key]: values }));

export const noSubIndustries = industries.map(({ key }) => key);

/** From this year down to 1970. */
export const startYears = Array.from(
  { length: new Date().getFullYear() - 1969 },
  (_, index) => new Date().getFullYear() - index,
);

/** Offered as tags of an event's venue. */
export const FEATURES = ['近地铁', '有WIFI', '有停车位', '投影大屏幕', '餐饮', '白板', '话筒'];

/** What the picture picker asks and answers with, unless a screen says otherwise. */
export const imagePickerConfig = {
  title: '请选择',
  takePhotoButtonTitle: '相机',
  chooseFromLibraryButtonTitle: '相册',
  cancelButtonTitle: '取消',
  quality: 0.5,
  allowsEditing: true,
};

export const imageMultiplePickerConfig = imagePickerConfig;
