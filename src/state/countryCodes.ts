/**
 * Each entry is a three-letter country code followed by the two-letter code of the same country. Lists only the
 * countries whose two-letter code isn't the start of the three-letter one.
 */
const exceptions = `
  ABWAW AGOAO ALAAX ANDAD AREAE ARMAM ATAAQ ATFTF ATGAG AUTAT BDIBI BENBJ BESBQ BGDBD BHSBS BIHBA BLRBY
  BLZBZ BRBBB BRNBN CAFCF CHLCL CHNCN CODCD COGCG COKCK COMKM CPVCV CUWCW CYMKY DNKDK ESHEH ESTEE FLKFK
  FROFO FSMFM GINGN GLPGP GNBGW GNQGQ GRDGD GRLGL GUFGF GUYGY IRLIE IRQIQ ISRIL JAMJM KAZKZ KORKR LBRLR
  LBYLY MACMO MAFMF MDGMG MDVMV MEXMX MLTMT MNEME MNPMP MOZMZ MTQMQ MYTYT NIUNU PAKPK PCNPN PLWPW PNGPG
  POLPL PRKKP PRTPT PRYPY PYFPF SENSN SGSGS SLBSB SLVSV SPMPM SRBRS SURSR SVKSK SVNSI SWESE SWZSZ SYCSC
  TCDTD TKMTM TUNTN TURTR TUVTV UKRUA URYUY WLFWF
`

/** Converts a country code from ISO 3166-1 alpha-3 to alpha-2: "DEU" becomes "DE". */
export const toAlpha2 = (alpha3: string) => {
  const exception = exceptions.split(/\s+/).find((codes) => codes.startsWith(alpha3))
  return exception?.slice(3) ?? alpha3.slice(0, 2)
}
