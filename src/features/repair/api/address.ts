/**
 * Builds endpoint paths and turns a blank or missing search keyword into null.
 */
export const taskUrl = (name: string) => `admin/mesMaintenanceTask/${name}`

export type Search = { keyword?: string }
export type Month = { yearMonth: string }

export const searched = <P extends Search>({ keyword, ...params }: P) => ({ ...params, keyword: keyword?.trim() || null })
