export interface Factory {
  factoryCode: string
  factoryName: string
  parkCode: string
  parkName: string
}

const park = (parkCode: string, parkName: string, factories: string[]): Factory[] =>
  factories.map((factoryName, place) => ({ factoryCode: `${parkCode}0${place + 1}`, factoryName, parkCode, parkName }))

export const factories: Factory[] = [
  ...park('100201', '阿克苏园区', ['纺一厂', '纺二厂', '纺三厂']),
  ...park('100301', '库尔勒园区', ['库纺一厂']),
]

export const factoriesOf = (parkCode: string) => factories.filter(factory => factory.parkCode === parkCode)

/** Roles of the laboratory and the roller shop. These people can work in all mills of their park. */
export const grantedRoles = ['PKZZG_USER', 'PKKXG_USER', 'PKGDZ_USER', 'SYZG_USER', 'SYSZZ_USER', 'SYY_USER']
